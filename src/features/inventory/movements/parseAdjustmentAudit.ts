/*
 * Turns an audit log entry of unknown shape into a row with the item, the change, its tone and
 * notes. Actions listed in ACTIONS take their label and sign from there and the amount from the
 * request's quantity. The others are read as adjustments by their type and delta. Every value
 * passes through fieldsOf or textOf, so missing or odd metadata yields null or a default instead
 * of throwing.
 */
import { trimQty } from '@/core/text/inventory';
import { movementTypeLabel } from '@/domain/stock/inventory/movementTypeLabel';

type AdjustmentAuditRow = {
  itemName: string | null;
  /** What became of the stock: "+10", "= 7". */
  change: string;
  tone: 'in' | 'out' | 'neutral';
  typeLabel: string;
  notes: string | null;
};

type AuditedAction = { action: string; metadata?: unknown };

type Fields = Readonly<Record<string, unknown>>;

const ACTIONS: Readonly<
  Record<string, Pick<AdjustmentAuditRow, 'tone' | 'typeLabel'> & { sign: string }>
> = {
  INVENTORY_RECEIVE: { typeLabel: 'Recepción', tone: 'in', sign: '+' },
  INVENTORY_COUNT: { typeLabel: 'Conteo', tone: 'neutral', sign: '= ' },
  INVENTORY_TRANSFER: { typeLabel: 'Transferencia', tone: 'out', sign: '−' },
};

/** An entry of the audit log about stock, as people read it. */
export function parseAdjustmentAudit({ action, metadata }: AuditedAction): AdjustmentAuditRow {
  const { body, response } = fieldsOf(metadata);
  const request = fieldsOf(body);
  const texts = {
    itemName: itemNameOf(fieldsOf(response)),
    notes: textOf(request.notes) ?? textOf(request.reason),
  };
  // hasOwn keeps an action such as 'toString' from finding a member that objects inherit.
  const known = Object.hasOwn(ACTIONS, action) ? ACTIONS[action] : undefined;
  if (known) {
    // The sign is taken out here so that it doesn't end up in the row.
    const { sign, ...labels } = known;
    return {
      ...texts,
      ...labels,
      change: `${sign}${trimQty(textOf(request.quantity) ?? '')}`.trim(),
    };
  }
  const type = textOf(request.type);
  return {
    ...texts,
    typeLabel: type ? movementTypeLabel(type) : 'Ajuste',
    ...changeOf(textOf(request.delta)),
  };
}

function changeOf(delta: string | null): Pick<AdjustmentAuditRow, 'change' | 'tone'> {
  if (delta === null) return { change: '—', tone: 'neutral' };
  const change = trimQty(delta);
  // Written as a negation so that an unreadable number, NaN, lands here too and gets no plus sign.
  // A delta of '0' goes on to be 'in'.
  if (!(Number(delta) >= 0)) return { change, tone: 'out' };
  return { change: change.startsWith('+') ? change : `+${change}`, tone: 'in' };
}

/** Of an item, or of a variant in one branch. */
const itemNameOf = ({ name, productName, variantName }: Fields) =>
  textOf(name) || [productName, variantName].map(textOf).filter(Boolean).join(' · ') || null;

const fieldsOf = (value: unknown): Fields =>
  typeof value === 'object' && value !== null ? (value as Fields) : {};

/**
 * Numbers are turned into text, so a quantity of 0 is kept as '0' and not taken for missing.
 */
const textOf = (value: unknown) =>
  typeof value === 'string' || typeof value === 'number' ? String(value) : null;
