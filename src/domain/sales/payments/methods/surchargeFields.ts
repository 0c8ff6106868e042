import { differences } from '@/core/forms/differences';
import { normalizeMoneyInput } from '@/core/money/moneyInput';
import { wholePesosText } from '@/core/money/wholePesosText';
import { plainQuantity } from '@/core/text/quantity';
import type { BranchPaymentMethod } from '../types';

type SurchargeFields = {
  enabled: boolean;
  mode: BranchPaymentMethod['surchargeMode'];
  /** As typed; it counts by the mode that is chosen. */
  value: string;
  application: BranchPaymentMethod['surchargeApplication'];
  taxable: boolean;
  label: string;
};

type StoredSurcharge = Partial<BranchPaymentMethod> | null | undefined;

export const surchargeFields = (stored: StoredSurcharge): SurchargeFields => {
  const mode = stored?.surchargeMode ?? 'PERCENT';
  return {
    enabled: stored?.surchargeEnabled ?? false,
    mode,
    value: valueText(mode, stored?.surchargeValue),
    application: stored?.surchargeApplication ?? 'POST_TAX',
    taxable: stored?.surchargeIsTaxable ?? false,
    label: stored?.surchargeLabel ?? '',
  };
};

function valueText(mode: SurchargeFields['mode'], stored: string | number | null | undefined) {
  // A method without a surcharge is stored with 0, which nobody wants to delete first.
  if (stored === null || stored === undefined || Number(stored) === 0) return '';
  return mode === 'FIXED' ? wholePesosText(stored) : plainQuantity(String(stored));
}

/** What is sent, or what is wrong, in words. */
export function readSurcharge(fields: SurchargeFields, stored: StoredSurcharge) {
  const value = readValue(fields);
  if (fields.enabled && !(value > 0)) return 'Ingresá el valor del recargo.';
  if (fields.enabled && fields.mode === 'PERCENT' && value > 100) {
    return 'Un porcentaje no puede pasar de 100.';
  }
  const label = fields.label.trim();
  return {
    surchargeEnabled: fields.enabled,
    surchargeMode: fields.mode,
    surchargeValue: fields.enabled ? value : 0,
    surchargeApplication: fields.application,
    surchargeIsTaxable: fields.taxable,
    ...((label || stored?.surchargeLabel) && { surchargeLabel: label || null }),
  };
}

/**
 * Only what was changed, as a colleague may have changed the rest, and what the record lacks: the service would choose
 * that by itself. A value counts by its mode.
 */
export function surchargeChanges(fields: SurchargeFields, stored: StoredSurcharge) {
  const surcharge = readSurcharge(fields, stored);
  if (typeof surcharge === 'string') return surcharge;
  const before = readSurcharge(surchargeFields(stored), stored);
  const isStored = (name: string) => (stored?.[name as keyof BranchPaymentMethod] ?? null) !== null;
  const kept = typeof before === 'string' ? [] : Object.entries(before);
  const changes = differences(
    Object.fromEntries(kept.filter(([name]) => isStored(name))),
    surcharge,
  );
  const { surchargeMode, surchargeValue } = surcharge;
  const isOtherSum = 'surchargeMode' in changes || 'surchargeValue' in changes;
  return { ...changes, ...(isOtherSum && { surchargeMode, surchargeValue }) };
}

const readValue = ({ mode, value }: SurchargeFields) =>
  mode === 'FIXED' ? Number(normalizeMoneyInput(value)) : Number(value);
