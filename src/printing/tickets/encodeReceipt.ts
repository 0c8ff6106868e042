/*
 * Turns a receipt into printer bytes in one pass from head to tail. The helpers write to the one
 * builder that encodeReceipt makes, so the order of calls is the order on paper. The layout
 * decides how the business name looks and whether order number, cashier and footer appear, while
 * hidePrices changes the dish lines and drops the sums. Names and texts too long for a row are
 * broken between words before they reach the builder.
 */
import { formatNumericDateTime } from '@/core/dates/dates';
import { formatCLP, formatMeasure } from '@/core/money/money';
import type { ReceiptModel } from '../documents/formatReceipt';
import { guestName } from '../documents/guestName';
import { printedLate } from '../documents/printedLate';
import { DEFAULT_RECEIPT_LAYOUT, type ReceiptLayout } from '../documents/receiptLayout';
import type { ReceiptLine } from '../documents/receiptLines';
import { receiptTotals } from '../documents/receiptTotals';
import { EscPosBuilder } from '../escpos/EscPosBuilder';
import { foldToAscii } from '../escpos/foldToAscii';
import { bandRows } from './bandRows';
import { dishText } from './dishText';
import { nameInWords } from './picturesInWords';
import { printServiceLabel } from './printServiceLabel';
import { type Heads, wordRows } from './wordRows';

export function encodeReceipt(receipt: ReceiptModel, cols: number): Uint8Array {
  const paper = new EscPosBuilder(cols);
  const layout = receipt.layout ?? DEFAULT_RECEIPT_LAYOUT;
  printHead(paper, receipt, layout);
  paper.divider().emptyLine();
  for (const line of receipt.lines) printLine(paper, line, receipt.hidePrices);
  // Without prices the payments and the change go too, as they would give the total away.
  if (!receipt.hidePrices) {
    printTotals(paper, receipt);
    printPayments(paper, receipt);
  }
  printTail(paper, receipt, layout);
  return paper.emptyLine().cut().build();
}

function printHead(paper: EscPosBuilder, receipt: ReceiptModel, layout: ReceiptLayout) {
  const { branchName, orderNumber, cashierName, orderName } = receipt;
  paper.emptyLine();
  const emphasis = layout.businessNameEmphasis;
  // Big letters are twice as wide: on 48 columns the name is broken at 24.
  const cols = emphasis === 'big' ? paper.cols / 2 : paper.cols;
  for (const row of centredRows(receipt.businessName.toUpperCase(), cols)) {
    printBusinessName(paper, row, emphasis);
  }
  if (branchName) for (const row of centredRows(branchName, paper.cols)) paper.center(row);
  paper.emptyLine();
  // An order number of 0 still gets its band; just null and undefined are left out.
  if (layout.orderNumberShow && orderNumber != null) paper.blackBand(`ORD: ${orderNumber}`);
  if (receipt.notice) paper.blackBand(receipt.notice);
  paper.twoCol('Fecha:', receipt.issuedAtLabel ?? formatNumericDateTime(receipt.issuedAt));
  const late = printedLate(receipt);
  if (late) paper.twoCol('Impreso:', late);
  if (layout.showCashier && cashierName) printName(paper, 'Cajero:', cashierName);
  const service = printServiceLabel(receipt.diningMode, receipt.tableLabel) ?? '';
  paper.blackBand(...bandRows(service, paper.cols));
  if (orderName) printName(paper, 'Nombre:', guestName(orderName));
}

function printName(paper: EscPosBuilder, label: string, name: string) {
  // Strictly less, so a blank remains between the two. On 32 columns "Cajero:" takes 7, so a name
  // of 24 letters shares the row and one of 25 is broken into rows after the label.
  if (label.length + name.length < paper.cols) paper.twoCol(label, name);
  else printRows(paper, name, { first: label, next: '' });
}

function printBusinessName(
  paper: EscPosBuilder,
  name: string,
  emphasis: ReceiptLayout['businessNameEmphasis'],
) {
  if (emphasis === 'big') paper.bigCenter(name);
  else if (emphasis === 'tall') paper.centerTall(name);
  else if (emphasis === 'bold') paper.centerBold(name);
  else paper.center(name);
}

function printLine(paper: EscPosBuilder, line: ReceiptLine, hidePrices = false) {
  if (line.groupBreakBefore) paper.divider();
  if (hidePrices) printRows(paper, dishText(line, 'x '), UNPRICED);
  else printPriced(paper, line);
  for (const option of line.options ?? []) printRows(paper, nameInWords(option), OPTION);
}

function printRows(paper: EscPosBuilder, text: string, heads: Heads) {
  for (const row of wordRows(text, paper.cols, heads)) paper.line(row);
}

function printPriced(paper: EscPosBuilder, { name, quantity, unitPrice }: ReceiptLine) {
  // The price of one, not of the line: three dishes at 1000 show x3 beside the price for 1000.
  const price = formatCLP(unitPrice);
  // The text with quantity and price is only measured here; itemRow gets both and prints them
  // itself.
  const [first, rest] = besideEnd(
    paper,
    nameInWords(name),
    `x${formatMeasure(quantity)}  ${price}`,
  );
  paper.itemRow(first, quantity, price);
  for (const row of rest) paper.line(row);
}

/**
 * What of a name has room before the end of its line, and the rows for what follows: that may be the weight, or what
 * tells the dish from the one below it.
 */
function besideEnd({ cols }: EscPosBuilder, name: string, end: string): [string, string[]] {
  // One column stays blank between name and end: 32 columns and an end of 10 leave 21 for the
  // name.
  const room = cols - end.length - 1;
  // A long end could leave no width at all, or a negative one, so name rows are never broken at
  // less than 8.
  const [first = '', ...rest] = wordRows(name, Math.max(room, SHORTEST_NAME));
  // Later rows are broken at the same width as the first, though nothing stands beside them, and
  // the indent shows that they belong to the row above.
  return [first, rest.map((row) => `   ${row}`)];
}

const SHORTEST_NAME = 8;

const OPTION = { first: '  +', next: '   ' };
const UNPRICED = { first: '', next: '  ' };

function printTotals(paper: EscPosBuilder, receipt: ReceiptModel) {
  paper.emptyLine().divider();
  for (const { label, amount, kind } of receiptTotals(receipt)) {
    if (kind === 'total') paper.boldTwoCol(`${label.toUpperCase()}:`, amount).divider();
    else paper.twoCol(`${label}:`, amount);
  }
}

function printPayments(paper: EscPosBuilder, { payments, change }: ReceiptModel) {
  paper.emptyLine();
  for (const { method, amount } of payments) {
    const sum = formatCLP(amount);
    // A long payment method goes on below, so that its sum stays on the first row.
    const [first, rest] = besideEnd(paper, method, sum);
    paper.twoCol(first, sum);
    for (const row of rest) paper.line(row);
  }
  // A missing change becomes NaN or 0 here, and neither is above 0, so the row appears for a
  // positive change only.
  if (Number(change) > 0) paper.twoCol('Vuelto:', formatCLP(change));
}

function printTail(paper: EscPosBuilder, { qrToken, footer }: ReceiptModel, layout: ReceiptLayout) {
  if (qrToken) paper.emptyLine().center('Escanea la orden').qr(qrToken);
  // The code to scan is already on paper by now, so hiding the footer doesn't hide it.
  if (!layout.showFooter || !footer) return;
  paper.emptyLine();
  for (const row of centredRows(footer, paper.cols)) paper.center(row);
}

/** The lines as they were typed, but for those that the paper has no room for. */
const centredRows = (text: string, cols: number) =>
  text
    .split('\n')
    .map(foldToAscii)
    .flatMap((line) => (line.length > cols ? wordRows(line, cols) : line));
