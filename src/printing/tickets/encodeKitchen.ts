import { formatNumericDateTime, formatTime, isoDateInTz, todayIso } from '@/core/dates/dates';
import { withoutOfflineMark } from '@/domain/orders/offlineMark';
import { isRemoval } from '@/domain/orders/optionNames';
import {
  isOut,
  type KitchenFontSize,
  type KitchenTicketLine,
  type KitchenTicketModel,
} from '../documents/formatKitchenTicket';
import { guestName } from '../documents/guestName';
import { EscPosBuilder } from '../escpos/EscPosBuilder';
import { bandRows } from './bandRows';
import { dishText } from './dishText';
import { noteRows } from './noteRows';
import { nameInWords } from './picturesInWords';
import { printServiceLabel } from './printServiceLabel';
import { wordRows } from './wordRows';

type Print = (paper: EscPosBuilder, text: string) => EscPosBuilder;

/** `width` is how much of the paper a letter takes. */
type Size = { dish: Print; detail: Print; width: number };

const SIZES: Readonly<Record<KitchenFontSize, Size>> = {
  EXTRA_LARGE: {
    width: 2,
    dish: (paper, text) => paper.big(text, true),
    detail: (paper, text) => paper.big(text),
  },
  LARGE: {
    width: 1,
    dish: (paper, text) => paper.tall(text, true),
    detail: (paper, text) => paper.tall(text),
  },
  NORMAL: {
    width: 1,
    dish: (paper, text) => paper.boldLine(text),
    detail: (paper, text) => paper.line(text),
  },
};

export function encodeKitchen(ticket: KitchenTicketModel, cols: number): Uint8Array {
  const paper = new EscPosBuilder(cols);
  printHead(paper, ticket);
  paper.divider().emptyLine();
  const out = ticket.lines.filter(isOut);
  // What stands on a line of its own came out with its dish, which alone has a note.
  const isWithOut = ({ item }: KitchenTicketLine) =>
    item !== undefined && out.some((dish) => dish.item?.id === item.id);
  const cameOut = (line: KitchenTicketLine) => isOut(line) || isWithOut(line);
  // Where only some are out, a cook has to know which ones.
  const isDivided = out.length > 0 && !ticket.lines.every(cameOut);
  for (const line of ticket.lines) {
    const note = isDivided && !ticket.isCopy && cameOut(line) ? 'Ya salió en papel' : null;
    printLine(paper, line, note, ticket.fontSize ?? 'LARGE');
  }
  if (ticket.note) {
    paper.emptyLine();
    for (const row of noteRows('Nota:', ticket.note, cols)) paper.boldLine(row);
  }
  return paper.emptyLine().cut().build();
}

function printHead(paper: EscPosBuilder, ticket: KitchenTicketModel) {
  const { pickupCode, orderNumber, roundLabel, customerPhone, stationLabel, deliveryAddress } =
    ticket;
  const name = ticket.orderName ?? ticket.customerName;
  paper.emptyLine().emptyLine().emptyLine();
  if (pickupCode) paper.qr(pickupCode, { module: 5 });
  paper.blackBand(...warnings(ticket).flatMap((text) => wordRows(text, paper.cols / 2)));
  paper.centerBold('COMANDA COCINA');
  if (orderNumber != null) paper.blackBand(`ORD: ${orderNumber}`);
  paper.center(ticket.issuedAtLabel ?? formatNumericDateTime(ticket.issuedAt, { year: false }));
  const service = printServiceLabel(ticket.diningMode, ticket.tableLabel) ?? '';
  paper.blackBand(...bandRows(service, paper.cols));
  if (roundLabel) paper.centerTall(`>> ${roundLabel.toUpperCase()} <<`);
  if (name) {
    paper.emptyLine().centerBold('PARA:');
    const shown = guestName(name).toUpperCase();
    for (const row of wordRows(shown, paper.cols / 2)) paper.bigCenter(row);
  }
  if (customerPhone) paper.center(customerPhone);
  if (stationLabel) {
    const shown = `>> ${stationLabel.toUpperCase()} <<`;
    for (const row of wordRows(shown, paper.cols)) paper.centerBold(row);
  }
  for (const row of noteRows('Entregar en:', deliveryAddress ?? '', paper.cols)) {
    paper.centerBold(row);
  }
}

/** What a cook has to know before starting, as large as the paper allows. */
function warnings(ticket: KitchenTicketModel): string[] {
  const { branchName, issuedAt, isOverdue, isCopy, mayBeRepeated, lines } = ticket;
  const texts: string[] = [];
  if (branchName) texts.push(`SUCURSAL: ${branchName.toUpperCase()}`);
  if (isOverdue) texts.push(`ATRASADA: ${whenSold(issuedAt)}`);
  if (mayBeRepeated || (!isCopy && lines.some(isOut))) texts.push('PUEDE ESTAR REPETIDA');
  else if (isCopy) texts.push('COPIA');
  return texts;
}

/** A station that was off at night prints it on another day, perhaps at the same time. */
const whenSold = (issuedAt: string) =>
  isoDateInTz(issuedAt) === todayIso()
    ? formatTime(issuedAt)
    : formatNumericDateTime(issuedAt, { year: false });

function printLine(
  paper: EscPosBuilder,
  line: KitchenTicketLine,
  news: string | null,
  size: KitchenFontSize,
) {
  const { dish, detail, width } = SIZES[size] ?? SIZES.NORMAL;
  const cols = paper.cols / width;
  const text = dishText(line, ' x ');
  if (line.groupBreakBefore) paper.divider();
  if (line.removedIngredient) paper.blackBand(...bandRows(text, paper.cols));
  else for (const row of wordRows(text, cols, DISH)) dish(paper, row);
  // Paper says by itself how late it is, and at its head that it may be a repetition.
  const note = [news, withoutOfflineMark(line.note)].filter(Boolean).join(' · ');
  for (const row of noteRows('   * Nota:', note, cols)) detail(paper, row);

  // Ingredients left out one after the other form one black block.
  let removals: string[] = [];
  for (const option of (line.options ?? []).map(nameInWords)) {
    if (isRemoval(option)) {
      removals.push(...bandRows(option, paper.cols));
      continue;
    }
    paper.blackBand(...removals);
    removals = [];
    for (const row of wordRows(option, cols, OPTION)) detail(paper, row);
  }
  paper.blackBand(...removals);
}

/** The rest of a long name stands further in: "Promo 2 x 1" could break into a second dish. */
const DISH = { first: '', next: '  ' };
const OPTION = { first: '   -', next: '    ' };
