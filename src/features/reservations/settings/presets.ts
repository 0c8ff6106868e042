/**
 * Holds the usual values and the limits of the number settings, and reads the texts typed for
 * them. Values stay strings, as chips and text fields share them, and are parsed only to compare
 * or check them.
 */
export type Preset = { value: string; label: string };

/**
 * Must differ from every preset's value, as it shares the chips with them.
 */
export const OTHER = 'otro';

/** In minutes. */
export const LEAD_PRESETS: readonly Preset[] = [
  { value: '0', label: 'Sin mínimo' },
  { value: '30', label: '30 min' },
  { value: '60', label: '1 h' },
  { value: '120', label: '2 h' },
  { value: '1440', label: '1 día' },
];

/** In minutes. */
export const SLOT_PRESETS: readonly Preset[] = [
  { value: '15', label: '15 min' },
  { value: '30', label: '30 min' },
  { value: '45', label: '45 min' },
  { value: '60', label: '1 h' },
  { value: '90', label: '1 h 30' },
  { value: '120', label: '2 h' },
];

export const PARTY_PRESETS: readonly Preset[] = ['4', '6', '8', '10', '12', '20'].map((people) => ({
  value: people,
  label: people,
}));

/** In hours. */
export const CANCEL_PRESETS: readonly Preset[] = [
  { value: '2', label: '2 h' },
  { value: '6', label: '6 h' },
  { value: '12', label: '12 h' },
  { value: '24', label: '1 día' },
  { value: '48', label: '2 días' },
];

export type Limit = { min: number; max?: number };

/**
 * Both ends are allowed: a slot of 1440 passes, 1441 does not.
 */
export const LIMITS = {
  lead: { min: 0 },
  slot: { min: 15, max: 1440 },
  party: { min: 1, max: 1000 },
  cancel: { min: 0 },
} as const satisfies Record<string, Limit>;

/** Nothing for an empty text and for one that is no number. */
export function parseNumberField(text: string): number | undefined {
  // Number('') is 0, so an empty field would otherwise pass for a real zero.
  const number = text.trim() === '' ? Number.NaN : Number(text);
  return Number.isFinite(number) ? number : undefined;
}

export function limitError(text: string, { min, max }: Limit): string | undefined {
  // An empty field gets no message here.
  if (text.trim() === '') return undefined;
  const number = parseNumberField(text);
  if (number === undefined) return 'Tiene que ser un número.';
  // Checked before the range, so 12.5 is told about whole numbers, not about the minimum.
  if (!Number.isInteger(number)) return 'Tiene que ser un número entero.';
  if (number < min) return `El mínimo es ${min}.`;
  return max !== undefined && number > max ? `El máximo es ${max}.` : undefined;
}

/** The chip that shows a value. */
export function presetKeyFor(text: string, presets: readonly Preset[]): string {
  const number = parseNumberField(text);
  // Compared as numbers, so "060" still finds the chip for 60; unreadable text matches none.
  const preset = presets.find(({ value }) => Number(value) === number);
  return preset?.value ?? OTHER;
}
