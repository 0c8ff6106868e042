/*
 * Checks what decides a storefront's look: the text colour on a background, presets with the theme
 * made from them, and the cleaning of custom CSS. The tables pair an input with its exact result,
 * and the preset tests build on the shared `PRESET`.
 */
import { readableTextOn } from './readableTextOn';
import { sanitizeStorefrontCss } from './sanitizeStorefrontCss';
import { definePreset, parsePreset, presetThemeInput } from './storefrontPreset';
import { resolveThemeTokens } from './storefrontTheme';

const COLORS = { primaryColor: '#ffffff', secondaryColor: '#000000', accentColor: '#16a34aff' };
const PRESET = { id: 'a', name: 'Verde', templateId: 'garden' as const, theme: COLORS };

// The limit is a luminance of 0.5: `#bcbcbc` lies just above it at about 0.503, `#bbbbbb` just
// below at about 0.497. The last two of eight digits don't count, so `#ffffff00` is treated as
// white.
test.each([
  [' #fff ', '#111827'],
  ['FFF', '#111827'],
  ['#ffffff00', '#111827'],
  ['#bcbcbc', '#111827'],
  ['#bbbbbb', '#ffffff'],
  ['#000', '#ffffff'],
  ['#12345', '#ffffff'],
  ['white', '#ffffff'],
  ['', '#ffffff'],
  [undefined, '#ffffff'],
])('on %p text is %s', (color, text) => {
  expect(readableTextOn(color)).toBe(text);
});

test('a preset gets its defaults, and its theme', () => {
  const preset = definePreset({ ...PRESET, theme: { ...COLORS, overrides: { radius: '4px' } } });
  expect(preset).toEqual({
    ...PRESET,
    theme: { ...COLORS, overrides: { radius: '4px' } },
    description: '',
    layoutStyle: 'GRID',
    display: {},
    capabilities: {},
  });
  expect(resolveThemeTokens(presetThemeInput(preset))).toMatchObject({
    onPrimary: '#111827',
    onSecondary: '#ffffff',
    background: '#f6f7f9',
    radius: '4px',
  });
  expect(resolveThemeTokens(presetThemeInput(preset))).not.toHaveProperty('garden');
});

test('unknown keys are refused at the top and in the overrides, and dropped elsewhere', () => {
  const withKeys = (keys: object) => parsePreset({ ...PRESET, ...keys });
  expect(withKeys({ version: 1 })).toBeNull();
  expect(withKeys({ theme: { ...COLORS, overrides: { shadow: 'none' } } })).toBeNull();
  const garden = { categories: 'chips', columns: 2 };
  expect(withKeys({ theme: { ...COLORS, overrides: { garden } } })).toBeNull();
  const lenient = withKeys({
    theme: { ...COLORS, shadow: 'none' },
    display: { showImages: false, showStock: true },
    capabilities: { chat: true },
  });
  expect(lenient).toMatchObject({ display: { showImages: false }, capabilities: {} });
  // `toMatchObject` ignores extra keys, so the text of the whole preset is searched for those that
  // had to go.
  expect(JSON.stringify(lenient)).not.toMatch(/shadow|showStock|chat/);
});

// An id fails with a hyphen at either end, a capital letter, no characters or 61 of them.
// `definePreset` throws where `parsePreset` answers null.
test.each(['-a', 'a-', 'Verde', '', 'a'.repeat(61)])('%p is no id of a preset', (id) => {
  expect(() => definePreset({ ...PRESET, id })).toThrow();
});

test.each([
  ['.a { color: red }</style><script>x', '.a { color: red }/style>script>x'],
  ['a < 3; b <= 4; < b', 'a < 3; b <= 4;  b'],
  ['@IMPORT url(x); @important', ' url(x); @important'],
  ['@impjavascript:ort url(x)', ' url(x)'],
  ['width: exprexpression(ession (alert(1))', 'width: alert(1))'],
  ['behavior : url(x); behvior:url(y); behaviour: z', ' url(x); url(y); behaviour: z'],
  ['-moz-bin-moz-bindingding: url(x) -->', ': url(x) '],
  ['', ''],
  [undefined, null],
])('of the styles %p stays %p', (css, safe) => {
  expect(sanitizeStorefrontCss(css)).toBe(safe);
});
