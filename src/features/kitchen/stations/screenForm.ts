import { alertAfterMinutes } from '@/domain/kitchen/screens/alertAfterMinutes';
import type { KdsScreen } from '@/domain/kitchen/screens/types';

export type KdsScreenForm = Omit<KdsScreen, 'id' | 'configJson'> & {
  /** As typed. */
  alertAfterMinutes: string;
};

/** A new station works at the branch where it is made. */
export const emptyScreenForm = (branchId: string): KdsScreenForm => ({
  name: '',
  type: 'KITCHEN',
  locationId: branchId || null,
  filterCategoryIds: [],
  filterDiningModes: [],
  alertAfterMinutes: '10',
  isActive: true,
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

export const isScreenFormInvalid = (form: KdsScreenForm) =>
  !form.name.trim() || validateAlertAfterMinutes(form.alertAfterMinutes) !== null;

/** What is sent of a station's form. */
export const screenBody = ({ alertAfterMinutes: minutes, ...fields }: KdsScreenForm) => ({
  ...fields,
  name: fields.name.trim(),
  configJson: { alertAfterMinutes: Number(minutes) },
});

/** Removes a value where it stands, or adds it at the end. */
export const toggled = <Value>(values: readonly Value[], value: Value) =>
  values.includes(value) ? values.filter((one) => one !== value) : [...values, value];
