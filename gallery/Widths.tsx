import { Row, Specimen } from './Specimen'

const PHONE_TABLET_DESKTOP = [390, 820, 1440]

/**
 * Shows a section at three widths, each in both themes. Iframes are needed because components read the width
 * of their window.
 */
export function Widths({ section }: { section: string }) {
  return PHONE_TABLET_DESKTOP.map(width => (
    <Specimen key={width} name={`${width} wide`}>
      <Row>
        {['light', 'dark'].map(theme => (
          <iframe
            key={theme}
            title={`${section}, ${theme}, ${width} wide`}
            src={`/?${new URLSearchParams({ section, theme, plain: 'yes' })}`}
            width={width}
            height={900}
            style={{ border: 0 }}
          />
        ))}
      </Row>
    </Specimen>
  ))
}
