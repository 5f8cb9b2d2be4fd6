/*
 * Checks the components of the design system in the gallery, apart from the app and its service.
 * Most tests open one section by its `section` parameter, act by keyboard, mouse or a change of
 * the window's size, and then look at the focus, positions or text. Where something may still be
 * moving, positions are polled, with `leftEdge` and `topEdge` as the measures. Uploads are
 * answered by routes within the tests.
 */
import { expect, type Locator, type Page, test } from '@playwright/test'
import { axeOf, expectNoFaults } from './accessible'
import { choosePicture, TAKEN_AT } from './pictures'
import { waitToRead } from './readingTime'

// These tests open the gallery, which shows the design system on its own: `npm run gallery`.

test('every component is accessible', async ({ page }) => {
  await page.goto('/')
  await expectNoUiFaults(page, 'Overlays')
  // Tables and similar components have another layout in wide windows.
  await page.setViewportSize({ width: 1440, height: 900 })
  await page.goto('/?section=Data')
  await expectNoUiFaults(page, 'Data')
})

async function expectNoUiFaults(page: Page, lastSection: string) {
  // The last heading shows that the gallery has been rendered down to its end; axe would otherwise
  // examine an incomplete page.
  await expect(page.getByRole('heading', { name: lastSection })).toBeVisible()
  // The theme defines the colours, and the tests of the app's pages check their contrast.
  await expectNoFaults(axeOf(page).disableRules('color-contrast'))
}

test.describe('by keyboard', () => {
  test('Tab reaches every control, and the focus is visible', async ({ page }) => {
    // The gallery has hundreds of controls, and each takes a press of Tab.
    test.slow()
    await page.goto('/?plain=yes')
    // The locator lists controls in document order, so the loop also checks that Tab follows this
    // order. Disabled controls are left out because the test doesn't expect Tab to stop at them.
    const controls = page.locator(
      ':is(button, input, a, [role=button], [role=radio], [role=switch], [role=tab]):not([aria-disabled=true], :disabled)',
    )
    // `all()` doesn't wait for elements, so the list is taken only after the last control is
    // there.
    await expect(controls.last()).toBeVisible()
    for (const control of await controls.all()) {
      await page.keyboard.press('Tab')
      await expect(control).toBeFocused()
      // The second argument is the message of a failure. It prints the control's HTML, as the loop
      // alone wouldn't tell which one failed.
      expect(await showsFocus(control), await control.evaluate(node => node.outerHTML)).toBe(true)
    }
  })

  test('Space and the arrow keys select options and tabs', async ({ page }) => {
    await page.goto('/?section=Choices&plain=yes')
    await page.getByRole('radio', { name: 'A friend' }).focus()
    await page.keyboard.press('ArrowDown')
    await expect(page.getByRole('radio', { name: 'Search' })).toBeChecked()

    const futures = page.getByRole('tab', { name: 'Futures' })
    await futures.focus()
    await page.keyboard.press('Space')
    await expect(futures).toHaveAttribute('aria-selected', 'true')

    const alerts = page.getByRole('switch').first()
    // The switch may start on or off, so the test expects the opposite of what it finds.
    const wasOn = await alerts.isChecked()
    await alerts.press('Space')
    await expect(alerts).toBeChecked({ checked: !wasOn })
  })

  test('Space turns on a switch in a sheet', async ({ page }) => {
    await page.goto('/?section=Overlays')
    await page.getByRole('button', { name: 'Sheet, default' }).press('Enter')
    const keep = page.getByRole('switch', { name: 'Keep it' })
    await keep.press('Space')
    await expect(keep).toBeChecked()
  })

  test('the focus stays in an open sheet, and returns to its button when the sheet closes', async ({
    page,
  }) => {
    await page.goto('/?section=Overlays')
    const opener = page.getByRole('button', { name: 'Sheet, default' })
    await opener.press('Enter')
    const sheet = page.getByRole('dialog')
    await expect(sheet).toBeVisible()
    for (let stop = 0; stop < 10; stop += 1) {
      await page.keyboard.press('Tab')
      // After the sheet's last control the browser's own may take the focus, but never the page beneath.
      await expect(page.locator(':focus:not(dialog *)')).toHaveCount(0)
    }
    await page.keyboard.press('Escape')
    await expect(sheet).toBeHidden()
    await expect(opener).toBeFocused()
  })
})

/**
 * Whether the control shows that it has the focus: by an outline around itself or its parent, or by a text
 * field's thick border.
 */
function showsFocus(control: Locator): Promise<boolean> {
  return control.evaluate(node => {
    // An element without a parent is compared twice, which changes nothing. For an input only the
    // border counts, so an outline around it isn't enough.
    const styles = [node, node.parentElement ?? node].map(element => getComputedStyle(element))
    return node.matches('input')
      ? styles.some(style => style.borderTopWidth === '2px')
      : styles.some(style => style.outlineStyle === 'solid')
  })
}

test('a sheet turns into a dialog when the window becomes wide, and keeps the text in its field', async ({
  page,
}) => {
  await page.setViewportSize({ width: 700, height: 900 })
  await page.goto('/?section=Overlays')
  await page.getByRole('button', { name: 'Sheet, default' }).click()
  const note = page.getByRole('dialog').getByLabel('Note')
  await note.fill('Half on Harbor')

  await page.setViewportSize({ width: 800, height: 900 })
  // The sheet must have left the window's left edge and become a dialog with space beside it. The
  // text then proves that the field wasn't created anew during the change.
  await expect.poll(() => leftEdge(note)).toBeGreaterThan(140)
  await expect(note).toHaveValue('Half on Harbor')
})

test('a text field stays completely visible if an on-screen keyboard leaves little space for its sheet', async ({
  page,
}) => {
  await page.goto('/?section=Overlays')
  const sheet = page.getByRole('dialog')
  for (const size of ['compact', 'default']) {
    await page.setViewportSize({ width: 667, height: 375 })
    await page.getByRole('button', { name: `Sheet, ${size}` }).click()
    await sheet.getByLabel('Note').click()
    // Only the height shrinks, from 375 to 185, as if a keyboard had opened. The field is clicked
    // before that, so it has the focus when the space is lost.
    await page.setViewportSize({ width: 667, height: 185 })
    await expect(sheet.getByLabel('Note')).toBeInViewport({ ratio: 1 })
    await sheet.getByRole('button', { name: 'Done' }).click()
    await expect(sheet).toBeHidden()
  }
})

async function leftEdge(target: Locator): Promise<number> {
  // Without a box the result is 0, which is below the expected edge, so the poll simply tries
  // again.
  return (await target.boundingBox())?.x ?? 0
}

test('Escape, the backdrop, "Close" and the browser’s Back each close a sheet', async ({
  page,
}) => {
  await page.goto('/?section=Overlays')
  const sheet = page.getByRole('dialog')
  const closeActions = [
    () => page.keyboard.press('Escape'),
    () =>
      // Retry, because the backdrop ignores presses while the sheet is still opening.
      expect(async () => {
        // The point is near the window's top, above the compact sheet. The short timeout ends a
        // press that was ignored quickly, so that `toPass` can press again.
        await page.mouse.click(200, 10)
        await expect(sheet).toBeHidden({ timeout: 300 })
      }).toPass(),
    () => sheet.getByRole('button', { name: 'Close' }).click(),
    () => page.goBack(),
  ]
  for (const close of closeActions) {
    await page.getByRole('button', { name: 'Sheet, compact' }).click()
    await waitToRead(sheet.getByLabel('Note'))
    await close()
    await expect(sheet).toBeHidden()
  }
})

test('a tall sheet shows its content at every width', async ({ page }) => {
  await page.goto('/?section=Overlays')
  const sheet = page.getByRole('dialog')
  for (const width of [390, 768, 1279]) {
    await page.setViewportSize({ width, height: 900 })
    await page.getByRole('button', { name: 'Sheet, tall' }).click()
    await expect(sheet.getByLabel('Note')).toBeInViewport({ ratio: 1 })
    await page.keyboard.press('Escape')
    await expect(sheet).toBeHidden()
  }
})

test('a toast above an open sheet is visible, and its button works', async ({ page }) => {
  await page.goto('/?section=Overlays')
  await page.getByRole('button', { name: 'Sheet, tall' }).click()
  const sheet = page.getByRole('dialog')
  await sheet.getByRole('button', { name: 'With action' }).click()
  // The toast is looked up within the dialog on purpose. While a modal dialog is open, everything
  // outside it is inert, and a button there couldn't be pressed.
  await sheet.getByRole('button', { name: 'View' }).click()
  await expect(sheet.getByText('Opened')).toBeVisible()
})

test('toasts move down to uncover a focused text field, and back when it loses the focus', async ({
  page,
}) => {
  await page.goto('/?section=Overlays')
  await page.getByRole('button', { name: 'Sheet, tall' }).click()
  const sheet = page.getByRole('dialog')
  const note = sheet.getByLabel('Note')
  for (let count = 0; count < 3; count += 1) {
    // The event is sent straight to the button, because toasts that are already shown may cover it
    // and block a real click.
    await sheet.getByRole('button', { name: 'Error' }).dispatchEvent('click')
  }
  const newest = sheet.getByTestId('toast').first()
  await expect.poll(() => topEdge(newest)).toBe(48)

  await note.focus()
  // Measures from the field's lower edge to the toast's upper edge. With a field at 100 that is 50
  // high and a toast at 170, the result is 170 − 100 − 50 = 20. It is positive only when the toast
  // starts below the field.
  const gapAboveField = async () => {
    const { y, height } = (await note.boundingBox()) ?? { y: 0, height: 0 }
    return (await topEdge(newest)) - y - height
  }
  await expect.poll(gapAboveField).toBeGreaterThan(0)
  await note.blur()
  await expect.poll(() => topEdge(newest)).toBe(48)
})

async function topEdge(target: Locator): Promise<number> {
  return (await target.boundingBox())?.y ?? 0
}

test('a swipe control springs back at 80 %, sends once at the end, and can be used again', async ({
  page,
}) => {
  await page.goto('/?section=Swipe')
  const sent = (times: number) => expect(page.getByText(`Sent ${times} times`)).toBeVisible()
  // A plain click must not send anything either; the check for 0 after the short swipe covers
  // both.
  await page.getByTestId('swipe').click()
  await swipe(page, 0.8)
  await sent(0)
  await swipe(page, 1)
  await sent(1)

  // A swipe made while the control is still busy might not count, so the second one waits.
  await expect(page.getByTestId('swipe')).not.toHaveAttribute('aria-busy', 'true')
  await swipe(page, 1)
  await sent(2)
})

async function swipe(page: Page, share: number) {
  const control = page.getByTestId('swipe')
  // Mouse positions refer to the viewport, so the control must be scrolled into view before it is
  // measured.
  await control.scrollIntoViewIfNeeded()
  const track = await control.boundingBox()
  if (!track) throw new Error('The swipe is not on the page')
  // The drag starts 28 px inside the left edge and can travel the width minus 56, so it ends 28 px
  // before the right edge. On a track of 356 px the full way is 300 px, and a share of 0.8 moves
  // 240.
  const [startX, y] = [track.x + 28, track.y + 28]
  await page.mouse.move(startX, y)
  await page.mouse.down()
  // The steps produce moves in between, as a real drag does, instead of one jump to the end.
  await page.mouse.move(startX + share * (track.width - 56), y, { steps: 10 })
  await page.mouse.up()
}

test('a mouse wheel can scroll a horizontal strip to its end', async ({ page }) => {
  await page.goto('/?section=Choices')
  const [chosenDay, lastDay] = [page.getByLabel('Day 20'), page.getByLabel('Day 40')]
  await expect(chosenDay).toBeInViewport()
  await expect(lastDay).not.toBeInViewport()
  await page.getByTestId('days').hover()
  // The wheel turns only vertically, so the strip itself must translate this into sideways
  // scrolling. It acts on what is under the pointer, hence the hover.
  await page.mouse.wheel(0, 5_000)
  await expect(lastDay).toBeInViewport({ ratio: 1 })
})

test('a picture is uploaded and shown, and a failed upload can be retried', async ({ page }) => {
  // Each upload takes the next response. The first has status 200 but no picture address, and must
  // still count as a failure.
  const responses = [
    { status: 200, json: {} },
    // No server responds at this URL. The app must not load the player's picture from it, or the browser
    // would store it on disk.
    { status: 200, json: { secure_url: 'http://localhost:1/picture.png' } },
  ]
  const forms: string[] = []
  await page.route('**/v1_1/**/image/upload', route => {
    forms.push(route.request().postData() ?? '')
    return route.fulfill(responses.shift())
  })
  await page.goto('/?section=Fields')
  const tile = page.getByTestId('picture')

  await choosePicture(tile)
  await expect(page.getByText('That image didn’t upload')).toBeVisible()
  await choosePicture(tile)
  await expect(tile).toHaveAccessibleName('Replace image')
  await expect(page.getByText('That image didn’t upload')).toBeHidden()
  // The whole picture is visible, whatever its size.
  expect(await tile.locator('img').boundingBox()).toEqual(await tile.boundingBox())
  // The second upload is decoded to bytes, and latin1 maps each byte to one character, so text
  // within the image can be searched. Finding "PNG" proves that there is an image at all; an empty
  // result would pass the next check for nothing.
  const sent = Buffer.from(forms[1]?.split('data:image/png;base64,')[1] ?? '', 'base64')
  expect(sent.toString('latin1')).toContain('PNG')
  expect(sent.toString('latin1')).not.toContain(TAKEN_AT)
  await page.getByRole('button', { name: 'Remove image' }).first().click()
  await expect(tile).toHaveAccessibleName('Add an image')
})

test('a large photo is scaled down before the upload, and a file that isn’t a picture shows an error', async ({
  page,
}) => {
  await page.goto('/?section=Fields')
  const tile = page.getByTestId('picture')
  await choosePicture(tile, Buffer.from('No picture'))
  await expect(page.getByText('That image can’t be read here.')).toBeVisible()

  const photo = await page.evaluate(() => {
    const canvas = document.createElement('canvas')
    // Setting a canvas's size clears it, so this must come before the drawing. `Object.assign`
    // returns the canvas, which allows the chain.
    Object.assign(canvas, { width: 2171, height: 1300 })
      .getContext('2d')
      ?.fillRect(0, 0, 2171, 1300)
    return canvas.toDataURL().split(',')[1] ?? ''
  })
  await page.route('**/v1_1/**/image/upload', route =>
    route.fulfill({ json: { secure_url: 'http://localhost:1/picture.png' } }),
  )
  await choosePicture(tile, Buffer.from(photo, 'base64'))
  const shown = tile.locator('img')
  // The picture is shown from the app's own data, not from the address in the response, and is now
  // a JPEG although a PNG was chosen.
  await expect(shown).toHaveAttribute('src', /^data:image\/jpeg/)
  const sizeOf = (image: HTMLImageElement) => [image.naturalWidth, image.naturalHeight]
  // Scaling 2171 × 1300 to a width of 2000 alone would give a height of about 1198. The expected
  // 1125 is 2000 × 9 / 16, so the picture also gets the shape 16:9.
  expect(await shown.evaluate(sizeOf)).toEqual([2000, 1125])
  await expect(page.getByText('That image can’t be read here.')).toBeHidden()
})
