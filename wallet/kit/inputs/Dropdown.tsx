/*
 * Combines a closed box, styled like a text input, with a modal list that can be searched and
 * split into pages. `Dropdown` only remembers whether the list is open and passes the list's props
 * on to `OptionList`, which keeps the search text and the page number. From these,
 * `getPageOptions` works out the rows to show. Pressing a row reports its value through `onSelect`
 * and closes the list. The choice itself is kept by the parent, which has to pass it back as
 * `value`.
 */
import { type ReactNode, useState } from 'react'
import { FlatList, Modal, Pressable } from 'react-native'
import { Button } from '../Button'
import { Text } from '../Text'
import { useTheme } from '../ThemeProvider'
import { View } from '../View'
import { LabelledInput } from './LabelledInput'
import { type DropdownOption, getPageOptions } from './options'
import { SearchBox } from './SearchBox'
import { type BOX_SIZES, boxStyle } from './TextInput'

export type { DropdownOption }

type DropdownProps<Value> = ListProps<Value> & {
  placeholder?: string
  label?: string
  error?: string
  disabled?: boolean
  size?: keyof typeof BOX_SIZES
  fullWidth?: boolean
  /**
   * Replaces the text in the closed box, but only while an option is selected. Screen readers
   * still get the option's `label`.
   */
  renderSelectedLabel?: (option: DropdownOption<Value>) => ReactNode
}

/** Lets the player choose one of several options from a list, which opens above the page. */
export function Dropdown<Value>({
  placeholder = 'Select an option',
  label,
  error,
  disabled = false,
  size = 'md',
  fullWidth = false,
  renderSelectedLabel,
  ...list
}: DropdownProps<Value>) {
  const { theme } = useTheme()
  const [isOpen, setIsOpen] = useState(false)
  // Values are compared with `===`, so an object matches only if it is the same instance, not an
  // equal copy. If several options share the value, the first one is shown; if none has it, the
  // placeholder is.
  const selected = list.options.find(option => option.value === list.value)
  // React Native does not pass text styles from a box down to the text in it, so they are split
  // off here and set on the `Text` itself. The box is drawn as focused while its list is open.
  const { color, fontFamily, fontSize, ...box } = boxStyle(theme, size, {
    isFocused: isOpen,
    error,
    disabled,
  })
  const { placeholder: placeholderColor, tertiary } = theme.colors.text
  // `||` instead of `??` makes an option with an empty label show the placeholder too.
  const text = selected?.label || placeholder

  return (
    <LabelledInput label={label} error={error} fullWidth={fullWidth}>
      <Pressable
        role="button"
        aria-label={label ? `${label}: ${text}` : text}
        aria-expanded={isOpen}
        aria-disabled={disabled}
        disabled={disabled}
        onPress={() => setIsOpen(true)}
        style={[
          box,
          { flexDirection: 'row', alignItems: 'center', gap: theme.spacing.sm },
          fullWidth && { width: '100%' },
        ]}
      >
        <View style={{ flex: 1 }}>
          {selected && renderSelectedLabel ? (
            renderSelectedLabel(selected)
          ) : (
            <Text
              numberOfLines={1}
              style={{
                fontFamily,
                fontSize,
                color: selected || disabled ? color : placeholderColor,
              }}
            >
              {text}
            </Text>
          )}
        </View>
        <Text style={{ fontSize, color: disabled ? color : tertiary }}>▼</Text>
      </Pressable>
      {isOpen && <OptionList {...list} title={label} onClose={() => setIsOpen(false)} />}
    </LabelledInput>
  )
}

type ListProps<Value> = {
  /**
   * Row keys contain the index, so options may share a value or have values that look alike as
   * strings. Every row whose value equals the current one is marked as selected.
   */
  options: DropdownOption<Value>[]
  value?: Value
  onSelect: (value: Value) => void
  renderOption?: (option: DropdownOption<Value>, isSelected: boolean) => ReactNode
  searchable?: boolean
  searchPlaceholder?: string
  paginated?: boolean
  /**
   * Has an effect only together with `paginated`.
   */
  itemsPerPage?: number
}

/** Mounted only while the list is open, so that the list always opens at its first page. */
function OptionList<Value>({
  options,
  value,
  onSelect,
  renderOption,
  searchable = false,
  searchPlaceholder = 'Search...',
  paginated = false,
  itemsPerPage = 10,
  title,
  onClose,
}: ListProps<Value> & { title?: string; onClose: () => void }) {
  const { theme } = useTheme()
  const [query, setQuery] = useState('')
  // Pages are counted from 1, as `PageBar` shows them.
  const [page, setPage] = useState(1)
  // The search text and the page size are passed on only if the caller turned on `searchable` and
  // `paginated`.
  const { rows, pages } = getPageOptions(options, {
    query: searchable ? query : '',
    page,
    itemsPerPage: paginated ? itemsPerPage : undefined,
  })
  const { border, surface } = theme.colors

  // An invisible button covers the area around the panel, so that a press outside closes the list.
  // It comes before the panel, which therefore lies on top and receives its own presses.
  // `onRequestClose` does the same for the back button on Android. The panel may grow to 500
  // instead of 300 when it also has to hold the search box or the page bar.
  return (
    <Modal
      aria-label={title ?? 'Options'}
      visible
      transparent
      animationType="fade"
      onRequestClose={onClose}
    >
      <View
        style={{
          flex: 1,
          alignItems: 'center',
          justifyContent: 'center',
          padding: 20,
          backgroundColor: 'rgba(0, 0, 0, 0.5)',
        }}
      >
        <Pressable
          role="button"
          aria-label="Close"
          onPress={onClose}
          style={{ position: 'absolute', top: 0, bottom: 0, left: 0, right: 0 }}
        />
        <View
          style={{
            width: '100%',
            maxWidth: 400,
            maxHeight: searchable || paginated ? 500 : 300,
            borderRadius: theme.borderRadius.lg,
            backgroundColor: surface.elevated,
            elevation: 8,
            overflow: 'hidden',
          }}
        >
          {searchable && (
            <View padding={16} style={{ borderBottomWidth: 1, borderColor: border.input }}>
              <SearchBox
                showButton={false}
                placeholder={searchPlaceholder}
                value={query}
                onTextChange={text => {
                  setQuery(text)
                  // A new search can have fewer pages than the last one, so staying on page 3, for
                  // example, could point past the end.
                  setPage(1)
                }}
              />
            </View>
          )}
          <FlatList
            role="radiogroup"
            aria-label={title}
            data={rows}
            keyExtractor={(option, index) => `${String(option.value)} ${index}`}
            keyboardShouldPersistTaps="handled"
            style={{ flexGrow: 0 }}
            renderItem={({ item }) => (
              <OptionRow
                label={item.label}
                isSelected={item.value === value}
                onPress={() => {
                  // Pressing the row that is already selected reports its value again, so
                  // `onSelect` must cope with an unchanged value.
                  onSelect(item.value)
                  onClose()
                }}
              >
                {renderOption?.(item, item.value === value)}
              </OptionRow>
            )}
            ListEmptyComponent={
              <Text color="tertiary" center style={{ padding: 24 }}>
                No options found
              </Text>
            }
          />
          {pages > 1 && <PageBar page={page} pages={pages} onPageChange={setPage} />}
        </View>
      </View>
    </Modal>
  )
}

type OptionRowProps = {
  label: string
  isSelected: boolean
  onPress: () => void
  children: ReactNode
}

/**
 * `children` replaces the visible text, while screen readers still get `label`. If `renderOption`
 * is missing or returns null or undefined, `??` falls back to the standard text.
 */
function OptionRow({ label, isSelected, onPress, children }: OptionRowProps) {
  const { primary, text } = useTheme().theme.colors
  return (
    <Pressable
      role="radio"
      aria-checked={isSelected}
      aria-label={label}
      onPress={onPress}
      style={{
        minHeight: 44,
        justifyContent: 'center',
        paddingHorizontal: 16,
        paddingVertical: 12,
        backgroundColor: isSelected ? primary.subtle : undefined,
      }}
    >
      {children ?? (
        <Text
          semibold={isSelected}
          style={{ fontSize: 14, color: isSelected ? primary.default : text.primary }}
        >
          {label}
        </Text>
      )}
    </Pressable>
  )
}

type PageBarProps = { page: number; pages: number; onPageChange: (page: number) => void }

/**
 * Keeps no page number itself but asks the list to move by one. Disabling the buttons at both ends
 * keeps the number between 1 and `pages`: with three pages, Previous is off on page 1 and Next on
 * page 3.
 */
function PageBar({ page, pages, onPageChange }: PageBarProps) {
  const { border } = useTheme().theme.colors
  return (
    <View
      padding={16}
      gap={16}
      style={{
        flexDirection: 'row',
        alignItems: 'center',
        justifyContent: 'center',
        borderTopWidth: 1,
        borderColor: border.input,
      }}
    >
      <Button
        variant="outline"
        size="sm"
        disabled={page === 1}
        onPress={() => onPageChange(page - 1)}
      >
        Previous
      </Button>
      <Text variant="caption" color="secondary">
        {`Page ${page} of ${pages}`}
      </Text>
      <Button
        variant="outline"
        size="sm"
        disabled={page === pages}
        onPress={() => onPageChange(page + 1)}
      >
        Next
      </Button>
    </View>
  )
}
