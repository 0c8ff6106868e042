import { wholePesosText } from '@/core/money/wholePesosText';
import { plainQuantity } from '@/core/text/quantity';
import { dayStartHour } from '@/domain/branches/dayStartHour';
import type { BranchSettings } from '@/domain/branches/types';
import { VALUE_FIELDS } from '@/domain/branches/valueFields';
import {
  isSameSetting,
  toFieldText,
  toPayloadValue,
  typedHour,
  type ValueKind,
} from './settingValues';

type ValueKey = (typeof VALUE_FIELDS)[number]['key'];

type SettingFields = ReturnType<typeof settingFields>;

/** What the form holds of the settings: all but the switches, which are saved one by one. */
export const settingFields = (settings: BranchSettings = {}) => ({
  ...valueTexts(settings),
  boletaPolicy: settings.boletaPolicy ?? 'NEVER',
  cashCloseMode: settings.cashCloseMode === 'BLIND' ? ('BLIND' as const) : ('STRICT' as const),
  tipsDistributionMode: settings.tipsDistributionMode ?? 'POOLED',
  inventoryDeductionTrigger: settings.inventoryDeductionTrigger ?? 'ON_COMPLETION',
  /** Empty for no printer. */
  defaultReceiptPrinterId: settings.defaultReceiptPrinterId ?? '',
  defaultKitchenPrinterId: settings.defaultKitchenPrinterId ?? '',
  posOrderCompletionMode: settings.posOrderCompletionMode ?? 'AUTO_ON_PAYMENT',
  onlineOrderConfirmMode: settings.onlineOrderConfirmMode ?? 'MANUAL_CASHIER',
  /** Null follows the branch's general setting. */
  webAutoprintKitchenTicket: settings.webAutoprintKitchenTicket ?? null,
  qrAutoprintKitchenTicket: settings.qrAutoprintKitchenTicket ?? null,
  kioskAutoprintKitchenTicket: settings.kioskAutoprintKitchenTicket ?? null,
  customerWhatsappNumber: settings.customerWhatsappNumber ?? '',
  qrOrderFlow: settings.qrOrderFlow ?? 'DIRECT',
  kioskOrderFlow: settings.kioskOrderFlow ?? 'DIRECT',
  qrConfirmMode: settings.qrConfirmMode ?? 'AUTO',
  kioskConfirmMode: settings.kioskConfirmMode ?? 'AUTO',
  businessDayStartHour: toFieldText(dayStartHour(settings)),
});

const valueTexts = (settings: BranchSettings) =>
  Object.fromEntries(
    VALUE_FIELDS.map(({ key, kind }) => [key, valueText(kind, settings[key])]),
  ) as Record<ValueKey, string>;

/** As its field holds it: "10000.00" is ten thousand pesos, and no million after the first key. */
function valueText(kind: ValueKind, stored: BranchSettings[ValueKey]) {
  const text = toFieldText(stored);
  if (kind === 'int') return wholePesosText(text);
  return kind === 'decimal' ? plainQuantity(text) : text;
}

type ReadText = (text: string) => unknown;

const orNull: ReadText = (text) => text || null;

/** What is sent for a field that holds text; the others are sent as they are. */
const READ_TEXT: Partial<Record<string, ReadText>> = {
  ...Object.fromEntries(
    VALUE_FIELDS.map(({ key, kind }): [string, ReadText] => [
      key,
      (text) => toPayloadValue(kind, text),
    ]),
  ),
  defaultReceiptPrinterId: orNull,
  defaultKitchenPrinterId: orNull,
  customerWhatsappNumber: (text) => text.trim(),
  businessDayStartHour: typedHour,
};

/** What is sent for the changed fields: only what differs from the stored settings. */
export const settingsPatch = (
  changes: Partial<SettingFields>,
  stored: BranchSettings,
): BranchSettings =>
  Object.fromEntries(
    Object.entries(changes)
      .map(([key, value]) => {
        const read = READ_TEXT[key];
        return [key, read ? read(String(value)) : value] as const;
      })
      .filter(([key, value]) => !isSameSetting(value, stored[key as keyof BranchSettings])),
  );
