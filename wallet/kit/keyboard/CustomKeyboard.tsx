/*
 * Draws the app's own keyboard at the bottom of its container and turns key presses into edits of
 * the keyboard manager's text. The renderer picks a layout from the manager's active kind, and the
 * keyboard maps each key's action to a manager call. The keys never touch the field itself: the
 * manager passes each new text to the listener that the field registered.
 */
import { Pressable } from 'react-native'
import { Text } from '../Text'
import { useTheme } from '../ThemeProvider'
import { View } from '../View'
import { useKeyboardManager } from './KeyboardManagerProvider'
import { type KeyboardKey, ODDS_KEYBOARD_LAYOUT, SIGNED_NUMERIC_KEYBOARD_LAYOUT } from './layouts'

/**
 * The property names must match the CustomKeyboardKind values, because the renderer looks up the
 * layout by the active kind.
 */
const LAYOUTS = {
  odds: ODDS_KEYBOARD_LAYOUT,
  'numeric-signed': SIGNED_NUMERIC_KEYBOARD_LAYOUT,
}

/** Shows the custom keyboard that the focused field needs, if any. */
export function CustomKeyboardRenderer() {
  const { activeKeyboard } = useKeyboardManager()
  return activeKeyboard && <CustomKeyboard keys={LAYOUTS[activeKeyboard]} />
}

type CustomKeyboardProps = { keys: KeyboardKey[][]; onDone?: () => void }

export function CustomKeyboard({ keys, onDone }: CustomKeyboardProps) {
  const { theme } = useTheme()
  const { hideCustomKeyboard, setCurrentValue, insertText, deleteLastChar } = useKeyboardManager()
  const press = ({ action, value }: KeyboardKey) => {
    if (action === 'delete') deleteLastChar()
    else if (action === 'clear') setCurrentValue('')
    else if (action === 'toggle-sign') {
      // Uses the updater form to work on the manager's latest text: 12 becomes -12, and -12
      // becomes 12. Empty text becomes a lone minus sign, so the sign can be typed first.
      setCurrentValue(text => (text.startsWith('-') ? text.slice(1) : `-${text}`))
    } else if (action === 'done') {
      // Hiding also clears the manager's text and listener, so onDone can no longer read the text
      // from the manager.
      hideCustomKeyboard()
      onDone?.()
    } else insertText(value)
  }
  return (
    <View
      variant="elevated"
      gap={4}
      paddingHorizontal={4}
      paddingVertical={8}
      style={{
        position: 'absolute',
        bottom: 0,
        left: 0,
        right: 0,
        borderTopWidth: 1,
        borderColor: theme.colors.border.default,
      }}
    >
      {keys.map(row => (
        <View
          key={row.map(({ label }) => label).join()}
          style={{ flexDirection: 'row', justifyContent: 'center' }}
        >
          {row.map(key => (
            <Key key={key.label} {...key} onPress={() => press(key)} />
          ))}
        </View>
      ))}
    </View>
  )
}

/**
 * Screen readers get these words instead of the symbols; other keys are announced by their own
 * label.
 */
const SPOKEN_LABELS: Record<string, string> = { '⌫': 'Delete', '+/-': 'Change the sign' }

function Key({ label, action, wide = false, onPress }: KeyboardKey & { onPress: () => void }) {
  const { theme } = useTheme()
  const { primary, surface, text } = theme.colors
  const isDone = action === 'done'
  const background = isDone ? primary.default : action ? surface.elevated : surface.input
  return (
    <Pressable
      role="button"
      aria-label={SPOKEN_LABELS[label] ?? label}
      onPress={onPress}
      style={({ pressed }) => ({
        flex: wide ? 2 : 1,
        minHeight: 44,
        marginHorizontal: 2,
        paddingVertical: 12,
        borderRadius: theme.borderRadius.sm,
        backgroundColor: background,
        opacity: pressed ? 0.6 : 1,
      })}
    >
      <Text
        center
        semibold={isDone}
        style={{
          fontSize: action === 'delete' ? 20 : 18,
          color: isDone ? text.inverse : text.primary,
        }}
      >
        {label}
      </Text>
    </Pressable>
  )
}
