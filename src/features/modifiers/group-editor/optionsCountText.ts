/*
 * Words the number of options in a group, and how many are active when some are not.
 */
import type { ModifierOption } from '@/domain/catalog/modifiers/types';

/** "4 opciones · 1 activa" */
export function optionsCountText(options: readonly Pick<ModifierOption, 'isActive'>[]): string {
  const { length } = options;
  if (length === 0) return 'Sin opciones';
  const count = `${length} ${length === 1 ? 'opción' : 'opciones'}`;
  const active = options.filter(({ isActive }) => isActive).length;
  // The active part is left out when it would repeat the total.
  if (active === length) return count;
  // Zero takes the plural: one inactive option gives "1 opción · 0 activas".
  return `${count} · ${active} ${active === 1 ? 'activa' : 'activas'}`;
}
