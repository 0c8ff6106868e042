/**
 * Holds the colours, corner radii, spacing and type that styles are built from, and a helper that
 * adds transparency to a colour. With as const each value keeps its literal type and can't be
 * reassigned in typed code. A colour that gets an alpha added, such as surface, has to stay
 * "#RRGGBB": two more digits behind an rgba() text make no colour.
 */
export const colors = {
  bg: '#0B0B0B',
  navRail: '#0D0D0E',
  navSurface: '#101011',
  navField: '#151516',
  navCard: '#141415',
  navElevated: '#1B1B1C',
  navBorder: 'rgba(255,255,255,0.045)',
  navHighlight: 'rgba(255,255,255,0.10)',
  navGlassTop: 'rgba(8,8,9,0.96)',
  navGlassBottom: 'rgba(18,18,19,0.94)',
  surface: '#13151B',
  surfaceAlt: '#1C1F27',
  controlSurface: 'rgba(1,1,1,0.94)',
  controlBorder: 'rgba(255,255,255,0.12)',
  dockSurface: '#141414',
  catalogAccent: '#80B5FA',
  catalogAction: '#315F99',
  catalogSelection: '#80B5FA24',
  field: 'rgba(255,255,255,0.05)',
  fieldFocus: 'rgba(255,255,255,0.08)',
  border: '#262A31',
  text: '#F2F5F7',
  textMuted: '#9AA7B4',
  textFaint: '#8193A6',
  accent: '#10B981',
  accentDim: '#059669',
  onAccent: '#04120F',
  success: '#22C55E',
  info: '#3B82F6',
  warning: '#F59E0B',
  danger: '#F25555',
  onDanger: '#1A0E0D',
} as const;

/**
 * A radius is limited by the box it rounds, so 999 gives fully round ends at ordinary sizes.
 */
export const radius = { sm: 8, md: 12, lg: 16, pill: 999 } as const;

export const space = { xs: 4, sm: 8, md: 12, lg: 16, xl: 24, xxl: 32 } as const;

/**
 * The names run heavier than the usual CSS ones: medium is 600 instead of 500.
 */
export const font = {
  size: { xs: 12, sm: 14, md: 16, lg: 20, xl: 26, xxl: 34 },
  weight: { regular: '400', medium: '600', bold: '700', black: '800' },
} as const;

/** The sign-in, account and branch set-up screens. */
export const authColors = {
  bg: '#0A0A0A',
  surface: 'rgba(255,255,255,0.05)',
  surfaceAlt: 'rgba(255,255,255,0.05)',
  surfaceAltFocus: 'rgba(255,255,255,0.08)',
  border: 'rgba(255,255,255,0.08)',
  borderFocus: 'rgba(16,185,129,0.5)',
  divider: 'rgba(255,255,255,0.1)',
  text: '#FFFFFF',
  textMuted: 'rgb(155,155,155)',
  textFaint: 'rgba(255,255,255,0.3)',
  textFaintest: 'rgba(255,255,255,0.22)',
  textLabel: 'rgba(255,255,255,0.45)',
  icon: 'rgba(255,255,255,0.3)',
  iconMuted: 'rgba(255,255,255,0.45)',
  accent: '#10B981',
  onAccent: '#030804',
  accentGlow: 'rgba(16,185,129,0.3)',
  accentSoftBg: 'rgba(16,185,129,0.12)',
  accentSoftBorder: 'rgba(16,185,129,0.25)',
  danger: '#F87171',
  googleBg: '#FFFFFF',
  googleG: '#4285F4',
} as const;

/** Of a row whose record is switched off, and can still be opened: its small grey text has to be readable, too. */
export const SWITCHED_OFF = { opacity: 0.75 } as const;

/** `color` is a "#RRGGBB" text; the alpha runs from 0 to 1. */
export function withAlpha(color: string, alpha: number) {
  // Without the limits, 1.5 would come to 383, which is three hex digits. 0.13 gives 33, or "21".
  const byte = Math.round(Math.min(1, Math.max(0, alpha)) * 255);
  // Small values need the padding: 0.05 gives 13, a single "d", and seven digits are no colour.
  return `${color}${byte.toString(16).padStart(2, '0')}`;
}
