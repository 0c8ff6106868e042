import type { KdsScreen, KdsScreenBody } from '@/domain/kitchen/screens/types';
import { alertAfterMinutes } from '../tickets/alertAfterMinutes';

export type KdsScreenForm = Omit<KdsScreenBody, 'configJson'> & {
  /** As typed. */
  alertAfterMinutes: string;
};

/** A new station works at the branch where it is made, and the server makes it active. */
export const emptyScreenForm = (branchId: string): KdsScreenForm => ({
  name: '',
  type: 'KITCHEN',
  locationId: branchId || null,
  filterCategoryIds: [],
  filterDiningModes: [],
  alertAfterMinutes: '10',
});

export const fromScreen = ({ id, configJson, ...fields }: KdsScreen): KdsScreenForm => ({
  ...fields,
  alertAfterMinutes: String(alertAfterMinutes({ configJson })),
});

export function validateAlertAfterMinutes(text: string): string | null {
  const typed = text.trim();
  if (!typed) return 'Ingresá cuántos minutos.';
  if (!/^\d+$/.test(typed)) return 'Sólo números enteros.';
  return Number(typed) < 1 ? 'Tiene que ser 1 minuto o más.' : null;
}

/** What is sent of a station's form, or what is wrong with it. */
export function readScreenForm({
  alertAfterMinutes: minutes,
  ...fields
}: KdsScreenForm): KdsScreenBody | string {
  const name = fields.name.trim();
  if (!name) return 'El nombre es obligatorio.';
  return (
    validateAlertAfterMinutes(minutes) ?? {
      ...fields,
      name,
      configJson: { alertAfterMinutes: Number(minutes) },
    }
  );
}

/** Removes a value where it stands, or adds it at the end. */
export const toggled = <Value>(values: readonly Value[], value: Value) =>
  values.includes(value) ? values.filter((one) => one !== value) : [...values, value];
