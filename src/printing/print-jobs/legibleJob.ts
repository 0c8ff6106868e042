import type { KitchenTicketLine, KitchenTicketModel } from '../documents/formatKitchenTicket';
import type { ReceiptModel } from '../documents/formatReceipt';
import type { ReceiptLine } from '../documents/receiptLines';
import { isPrintableJob, type OF_DEVICE } from './jobTypes';
import type { PrintJob } from './PrintJob';

/** In the place of what nobody can read, so that people look for it. */
const ILLEGIBLE = 'ilegible, mirá la orden';

/**
 * Anybody may queue papers, and nobody has checked them. A field that can't be read costs that field: the paper comes
 * out with all the others.
 */
export function legibleJob(job: PrintJob): PrintJob {
  const { type, payloadJson } = job;
  if (type === 'TEST' || !isPrintableJob(job)) return job;
  const { lines, ...head } = payloadJson as Fields & { lines: unknown[] };
  return { ...job, payloadJson: { ...withTexts(head), lines: lines.map(legibleLine) } };
}

type Fields = Readonly<Record<string, unknown>>;

function legibleLine(line: unknown): Fields {
  const { name, quantity, options, item, ...others } = Object(line) as Fields;
  const texts = withTexts(others);
  const count = countOf(quantity);
  return {
    ...texts,
    name: textOf(name || null),
    ...(Number.isFinite(count)
      ? { quantity: count }
      : {
          quantity: 1,
          note: [`cantidad ${ILLEGIBLE}`, texts.note].filter(Boolean).join(' · '),
        }),
    ...(options != null && { options: [options].flat().map(textOf) }),
    ...(isOrderedItem(item) && { item }),
  };
}

/** Some write more than the number, as in "2x" and "1,5 un". Two numbers, as in "1/2", may mean anything. */
function countOf(quantity: unknown): number {
  const [, count = ''] = /^[^\d-]*(-?\d+(?:[.,]\d+)?)\D*$/.exec(String(quantity)) ?? [];
  return Number.parseFloat(count.replace(',', '.'));
}

function isOrderedItem(item: unknown): item is KitchenTicketLine['item'] {
  const { id, productId, quantity } = Object(item);
  return typeof id === 'string' && typeof productId === 'string' && quantity > 0;
}

const textOf = (value: unknown): string =>
  typeof value === 'string' || typeof value === 'number' ? String(value) : ILLEGIBLE;

type OtherThanTexts<Model> = {
  [Field in keyof Model]-?: NonNullable<Model[Field]> extends string ? never : Field;
}[keyof Model];

const NO_TEXTS: Readonly<
  Record<
    | OtherThanTexts<KitchenTicketModel>
    | OtherThanTexts<KitchenTicketLine>
    | OtherThanTexts<ReceiptModel>
    | OtherThanTexts<ReceiptLine>
    | keyof typeof OF_DEVICE,
    true
  >
> = {
  isOfDevice: true,
  isCopy: true,
  mayBeRepeated: true,
  isOverdue: true,
  hidePrices: true,
  groupBreakBefore: true,
  removedIngredient: true,
  orderNumber: true,
  lines: true,
  quantity: true,
  options: true,
  item: true,
  payments: true,
  layout: true,
};

const withTexts = (fields: Fields): Fields =>
  Object.fromEntries(
    Object.entries(fields).map(([field, value]) => [
      field,
      // For some, that means that there is none.
      field in NO_TEXTS || value == null ? value : value === false ? null : textOf(value),
    ]),
  );
