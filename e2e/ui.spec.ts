import { expect, type Locator, type Page, test } from '@playwright/test'
import { axeOf, expectNoFaults } from './accessible'

/** The design system on its own, in the gallery: `npm run gallery`. */

for (const theme of ['light', 'dark']) {
  for (const width of [390, 1440]) {
    test(`every component is accessible, ${theme} at ${width}`, async ({ page }) => {
      await page.setViewportSize({ width, height: 900 })
      await page.goto(`/?theme=${theme}`)
      await expect(page.getByRole('heading', { name: 'Overlays' })).toBeVisible()

      // The tokens fix the colours.
      await expectNoFaults(axeOf(page).disableRules('color-contrast'))
    })
  }
}

test.describe('by keyboard', () => {
  test('Tab reaches every control, and shows where it is', async ({ page }) => {
    // Hundreds of controls, one press each.
    test.slow()
    await page.goto('/?plain=yes')
    const controls = page.locator(
      ':is(button, input, a, [role=button], [role=radio], [role=switch], [role=tab]):not([aria-disabled=true], :disabled)',
    )
    await expect(controls.last()).toBeVisible()
    for (const control of await controls.all()) {
      await page.keyboard.press('Tab')
      await expect(control).toBeFocused()
      expect(await showsFocus(control), await control.evaluate(node => node.outerHTML)).toBe(true)
    }
  })

  test('Space and arrows choose options and tabs', async ({ page }) => {
    await page.goto('/?section=Choices&plain=yes')
    await page.getByRole('radio', { name: 'A friend' }).focus()
    await page.keyboard.press('ArrowDown')
    await expect(page.getByRole('radio', { name: 'Search' })).toBeChecked()

    const futures = page.getByRole('tab', { name: 'Futures' })
    await futures.focus()
    await page.keyboard.press('Space')
    await expect(futures).toHaveAttribute('aria-selected', 'true')

    const alerts = page.getByRole('switch').first()
    const wasOn = await alerts.isChecked()
    await alerts.press('Space')
    await expect(alerts).toBeChecked({ checked: !wasOn })
  })

  test('Space moves a switch in a sheet, too', async ({ page }) => {
    await page.goto('/?section=Overlays')
    await page.getByRole('button', { name: 'Sheet, default' }).press('Enter')
    const keep = page.getByRole('switch', { name: 'Keep it' })
    await keep.press('Space')
    await expect(keep).toBeChecked()
  })

  test('focus stays in an open sheet and comes back after it', async ({ page }) => {
    await page.goto('/?section=Overlays')
    const opener = page.getByRole('button', { name: 'Sheet, default' })
    await opener.press('Enter')
    const sheet = page.getByRole('dialog')
    await expect(sheet).toBeVisible()
    for (let stop = 0; stop < 10; stop += 1) {
      await page.keyboard.press('Tab')
      await expect(sheet.locator(':focus')).toHaveCount(1)
    }
    await page.keyboard.press('Escape')
    await expect(sheet).toBeHidden()
    await expect(opener).toBeFocused()
  })
})

/** By a ring around the control or the surface that it lies beneath, or by a field's thick border. */
function showsFocus(control: Locator): Promise<boolean> {
  return control.evaluate(node => {
    const looks = [node, node.parentElement ?? node].map(element => getComputedStyle(element))
    return node.matches('input')
      ? looks.some(look => look.borderTopWidth === '2px')
      : looks.some(look => look.outlineStyle === 'solid')
  })
}

test('a sheet keeps its text when the window becomes wide, and turns into a dialog', async ({
  page,
}) => {
  await page.setViewportSize({ width: 700, height: 900 })
  await page.goto('/?section=Overlays')
  await page.getByRole('button', { name: 'Sheet, default' }).click()
  const note = page.getByRole('dialog').getByLabel('Note')
  await note.fill('Half on Harbor')

  await page.setViewportSize({ width: 800, height: 900 })
  await expect.poll(() => leftEdge(note)).toBeGreaterThan(140)
  await expect(note).toHaveValue('Half on Harbor')
})

async function leftEdge(target: Locator): Promise<number> {
  return (await target.boundingBox())?.x ?? 0
}

test('Escape, the backdrop, "Close" and the browser’s Back each close a sheet', async ({
  page,
}) => {
  await page.goto('/?section=Overlays')
  const sheet = page.getByRole('dialog')
  const ways = [
    () => page.keyboard.press('Escape'),
    () =>
      // It takes no press before the sheet stands.
      expect(async () => {
        await page.mouse.click(200, 10)
        await expect(sheet).toBeHidden({ timeout: 300 })
      }).toPass(),
    () => sheet.getByRole('button', { name: 'Close' }).click(),
    () => page.goBack(),
  ]
  for (const close of ways) {
    await page.getByRole('button', { name: 'Sheet, compact' }).click()
    await expect(sheet.getByLabel('Note')).toBeInViewport()
    await close()
    await expect(sheet).toBeHidden()
  }
})

for (const width of [390, 768, 1279]) {
  test(`a tall sheet shows its growing body at ${width}`, async ({ page }) => {
    await page.setViewportSize({ width, height: 900 })
    await page.goto('/?section=Overlays')
    await page.getByRole('button', { name: 'Sheet, tall' }).click()
    await expect(page.getByRole('dialog').getByLabel('Note')).toBeInViewport({ ratio: 1 })
  })
}

test.describe('toasts', () => {
  test('of four the newest three remain, and errors stay longest', async ({ page }) => {
    await page.clock.install()
    await page.goto('/?section=Overlays')
    for (const kind of ['Success', 'Success', 'Error', 'With action']) {
      await page.getByRole('button', { name: kind }).click()
    }
    const toasts = page.getByRole('alert')
    await expect(toasts).toHaveText([/Filled/, /sign you in/, /Order placed/])

    await page.clock.runFor(4_500)
    await expect(toasts).toHaveText([/sign you in/])
    await page.clock.runFor(4_000)
    await expect(toasts).toHaveCount(0)
  })

  test('above an open sheet a toast can be read and its action works', async ({ page }) => {
    await page.goto('/?section=Overlays')
    await page.getByRole('button', { name: 'Sheet, tall' }).click()
    const sheet = page.getByRole('dialog')
    await sheet.getByRole('button', { name: 'With action' }).click()
    await sheet.getByRole('button', { name: 'View' }).click()
    await expect(sheet.getByRole('alert')).toHaveText([/Opened/])
  })
})

test('toasts make room for the field that is typed into, and for no other', async ({ page }) => {
  await page.goto('/?section=Overlays')
  await page.getByRole('button', { name: 'Sheet, tall' }).click()
  const sheet = page.getByRole('dialog')
  const note = sheet.getByLabel('Note')
  for (let count = 0; count < 3; count += 1) {
    await sheet.getByRole('button', { name: 'Error' }).dispatchEvent('click')
  }
  const newest = sheet.getByRole('alert').first()
  await expect.poll(() => topEdge(newest)).toBe(48)

  await note.focus()
  const room = async () => {
    const { y, height } = (await note.boundingBox()) ?? { y: 0, height: 0 }
    return (await topEdge(newest)) - y - height
  }
  await expect.poll(room).toBeGreaterThan(0)
  await note.blur()
  await expect.poll(() => topEdge(newest)).toBe(48)
})

async function topEdge(target: Locator): Promise<number> {
  return (await target.boundingBox())?.y ?? 0
}

test.describe('the swipe', () => {
  test('springs back at 80 % and sends nothing, sends once at the end, and can be used again', async ({
    page,
  }) => {
    await page.goto('/?section=Swipe')
    const sent = (times: number) => expect(page.getByText(`Sent ${times} times`)).toBeVisible()
    await swipe(page, 0.8)
    await sent(0)
    await swipe(page, 1)
    await sent(1)
    await swipe(page, 1)
    await sent(1)

    await expect(page.getByTestId('swipe')).not.toHaveAttribute('aria-busy', 'true')
    await swipe(page, 1)
    await sent(2)
  })

  test('a thumb that was held while the order went out sends nothing when it is let go', async ({
    page,
  }) => {
    await page.goto('/?section=Swipe')
    const control = page.getByTestId('swipe')
    await drawThumb(page, 1)
    await control.press('Enter')
    await expect(control).toHaveAttribute('aria-busy', 'true')
    await expect(control).toHaveAttribute('aria-busy', 'false')
    await page.mouse.up()
    await expect(page.getByText('Sent 1 times')).toBeVisible()
    await swipe(page, 1)
    await expect(page.getByText('Sent 2 times')).toBeVisible()
  })

  test('a second finger at the end of the way sends nothing', async ({ page }) => {
    await page.goto('/?section=Swipe')
    await drawThumb(page, 0.2)
    const second = { pointerId: 99, clientX: 380, bubbles: true }
    await page.getByTestId('swipe').dispatchEvent('pointerup', second)
    await page.mouse.up()
    await expect(page.getByText('Sent 0 times')).toBeVisible()
  })

  test('a click spends nothing, Enter does', async ({ page }) => {
    await page.goto('/?section=Swipe')
    const control = page.getByTestId('swipe')
    await control.click()
    await expect(page.getByText('Sent 0 times')).toBeVisible()
    await control.press('Enter')
    await expect(page.getByText('Sent 1 times')).toBeVisible()
  })
})

async function swipe(page: Page, share: number) {
  await drawThumb(page, share)
  await page.mouse.up()
}

/** Draws the thumb this share of its way, and holds it there. */
async function drawThumb(page: Page, share: number) {
  const control = page.getByTestId('swipe')
  await control.scrollIntoViewIfNeeded()
  const track = await control.boundingBox()
  if (!track) throw new Error('The swipe is not on the page')
  const [startX, y] = [track.x + 28, track.y + 28]
  await page.mouse.move(startX, y)
  await page.mouse.down()
  await page.mouse.move(startX + share * (track.width - 56), y, { steps: 10 })
}

test('a mouse wheel reaches the hidden end of a strip', async ({ page }) => {
  await page.goto('/?section=Choices')
  const [chosenDay, lastDay] = [page.getByLabel('Day 20'), page.getByLabel('Day 40')]
  await expect(chosenDay).toBeInViewport()
  await expect(lastDay).not.toBeInViewport()
  await page.getByTestId('days').hover()
  await page.mouse.wheel(0, 5_000)
  await expect(lastDay).toBeInViewport({ ratio: 1 })
})

test('a picture is sent to the image host and shown; a refusal leaves another try', async ({
  page,
}) => {
  const answers = [
    { status: 200, json: {} },
    { status: 200, json: { secure_url: `data:image/png;base64,${PIXEL}` } },
  ]
  const forms: string[] = []
  await page.route('**/v1_1/**/image/upload', route => {
    forms.push(route.request().postData() ?? '')
    return route.fulfill(answers.shift())
  })
  await page.goto('/?section=Fields')
  const tile = page.getByTestId('picture')
  const choose = async () => {
    const chooser = page.waitForEvent('filechooser')
    await tile.click()
    const file = { name: 'ada.png', mimeType: 'image/png', buffer: Buffer.from(PIXEL, 'base64') }
    await (await chooser).setFiles(file)
  }

  await choose()
  await expect(page.getByRole('alert').getByText('That image didn’t upload')).toBeVisible()
  await choose()
  await expect(tile).toHaveAccessibleName('Replace image')
  await expect(page.getByText('That image didn’t upload')).toBeHidden()
  expect(forms[1]).toContain(`data:image/png;base64,${PIXEL}`)
  await page.getByRole('button', { name: 'Remove image' }).first().click()
  await expect(tile).toHaveAccessibleName('Add an image')
})

const PIXEL =
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg=='
