/*
 * Gives each settings section its colour by its visible title; a title that is reworded must be
 * changed here too.
 */
import { colors } from '@/ui/tokens';

const TONES: ReadonlyMap<string, string> = new Map([
  ['Esta sucursal', colors.accent],
  ['Tu negocio', '#A78BFA'],
  ['Fiscal', colors.warning],
  ['Integraciones y control', '#38BDF8'],
  ['Tu cuenta', '#2DD4BF'],
]);

/** The colour of a section's icons. */
export const sectionTone = (label: string) => TONES.get(label) ?? '#A78BFA';
