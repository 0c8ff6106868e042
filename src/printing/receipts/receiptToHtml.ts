/*
 * Builds the page as text: the header, lines, totals, payments and footer each give a list of
 * fragments, which are joined with rules between the main blocks. What the receipt lacks becomes
 * an empty string or an empty list and leaves no blank row. Names and other free text are escaped
 * on the way in, so that a dish called "<script>" is shown instead of becoming markup.
 */
import { formatCLP } from '@/core/money/money';
import { escapeHtml } from '@/core/text/escapeHtml';
import type { ReceiptModel } from '../documents/formatReceipt';
import { guestName } from '../documents/guestName';
import { printedLate } from '../documents/printedLate';
import type { ReceiptLine } from '../documents/receiptLines';
import { receiptTotals } from '../documents/receiptTotals';

/** A receipt as one HTML document, for printers that the system knows. */
export const receiptToHtml = (receipt: ReceiptModel): string => `<!DOCTYPE html>
<html lang="es">
<head>
<meta charset="utf-8">
<title>${escapeHtml(receipt.businessName)}</title>
<style>${STYLE}</style>
</head>
<body>
${[...header(receipt), RULE, ...receipt.lines.flatMap(line), RULE, ...totals(receipt), ...payments(receipt), ...footer(receipt)].join('\n')}
</body>
</html>`;

/**
 * The padding counts within the width: 280px less 12px on either side leaves 256px for the text.
 * `pre-line` keeps the line breaks that a text brings along, and `anywhere` splits words that are
 * too long for a line.
 */
const STYLE = `
body { box-sizing: border-box; width: 280px; margin: 0 auto; padding: 12px; color: #000; font: 14px system-ui, -apple-system, Roboto, sans-serif, monospace; }
p { margin: 0; text-align: center; overflow-wrap: anywhere; white-space: pre-line; }
img { display: block; margin: 0 auto 8px; max-width: 70%; max-height: 120px; }
img.small { max-height: 84px; }
hr { margin: 8px 0; border: 0; border-top: 1px solid #000; }
hr.dashed { border-top-style: dashed; }
.name { font-size: 16px; font-weight: bold; }
.detail { color: #555; font-size: 11px; }
.row { display: flex; justify-content: space-between; gap: 8px; font-size: 13px; }
.row span:first-child { min-width: 0; overflow-wrap: anywhere; }
.option { margin-left: 8px; font-size: 11px; overflow-wrap: anywhere; }
.total { font-weight: bold; }
.note { color: #555; font-size: 11px; }
.footer { margin-top: 12px; font-size: 11px; }
`;

const RULE = '<hr>';
const DASHES = '<hr class="dashed">';

/**
 * Absent entries are empty strings until the filter at the end drops them. The order number is
 * compared with null, so an order 0 would still be printed.
 */
function header(receipt: ReceiptModel): string[] {
  const { logoUrl, layout, orderNumber } = receipt;
  const late = printedLate(receipt);
  // Only 'S' lowers the height limit from 120px to 84px; any other size, or no layout, keeps the
  // larger one.
  const size = layout?.logoSize === 'S' ? ' class="small"' : '';
  return [
    logoUrl ? `<img src="${escapeHtml(logoUrl)}" alt=""${size}>` : '',
    paragraph(receipt.businessName, 'name'),
    paragraph(receipt.branchName, 'detail'),
    orderNumber == null ? '' : `<p>Orden #${orderNumber}</p>`,
    paragraph(receipt.notice, 'name'),
    paragraph(receipt.orderName && `Para: ${guestName(receipt.orderName)}`, 'detail'),
    paragraph(receipt.tableLabel && `Mesa: ${receipt.tableLabel}`, 'detail'),
    paragraph(receipt.issuedAtLabel, 'detail'),
    paragraph(late && `Impreso: ${late}`, 'detail'),
    paragraph(receipt.cashierName && `Cajero: ${receipt.cashierName}`, 'detail'),
  ].filter(Boolean);
}

/**
 * The quantity is left out when it is 1. Two teas at 1500 read "2× Té" beside "$3.000": the amount
 * is that of the whole line.
 */
const line = ({ name, quantity, lineTotal, groupBreakBefore, options = [] }: ReceiptLine) => [
  ...(groupBreakBefore ? [DASHES] : []),
  row(quantity === 1 ? name : `${quantity}× ${name}`, formatCLP(lineTotal)),
  ...options.map((option) => `<div class="option">· ${escapeHtml(option)}</div>`),
];

/**
 * `kind` also serves as the row's CSS class, which is what makes the capitalised total bold.
 */
const totals = (receipt: ReceiptModel) =>
  receiptTotals(receipt).map(({ label, amount, kind }) =>
    row(kind === 'total' ? label.toUpperCase() : label, amount, kind),
  );

/**
 * Without payments there is no change either, even if the model has some. With payments, a change
 * of zero is still shown; only null or undefined hides it.
 */
function payments({ payments, change }: ReceiptModel): string[] {
  if (payments.length === 0) return [];
  return [
    DASHES,
    ...payments.map(({ method, amount }) => row(method, formatCLP(amount))),
    ...(change == null ? [] : [row('Vuelto', formatCLP(change))]),
  ];
}

const footer = ({ footer }: ReceiptModel) => [paragraph(footer, 'footer')].filter(Boolean);

const paragraph = (text: string | null | undefined, look: string) =>
  text ? `<p class="${look}">${escapeHtml(text)}</p>` : '';

/**
 * Escapes the label but inserts the amount as it stands, so it expects money that is already
 * formatted.
 */
const row = (label: string, amount: string, look = '') =>
  `<div class="row ${look}"><span>${escapeHtml(label)}</span><span>${amount}</span></div>`;
