import { formatNumericDateTime } from '@/core/dates/dates';
import type {
  KitchenFontSize,
  KitchenTicketLine,
  KitchenTicketModel,
} from '../documents/formatKitchenTicket';
import { isRemoval } from '../documents/printedNames';
import { EscPosBuilder } from '../escpos/EscPosBuilder';
import { dishText } from './dishText';
import { printServiceLabel } from './printServiceLabel';

type Print = (paper: EscPosBuilder, text: string) => EscPosBuilder;

const SIZES: Readonly<Record<KitchenFontSize, { dish: Print; detail: Print }>> = {
  EXTRA_LARGE: {
    dish: (paper, text) => paper.big(text, true),
    detail: (paper, text) => paper.big(text),
  },
  LARGE: {
    dish: (paper, text) => paper.tall(text, true),
    detail: (paper, text) => paper.tall(text),
  },
  NORMAL: {
    dish: (paper, text) => paper.boldLine(text),
    detail: (paper, text) => paper.line(text),
  },
};

export function encodeKitchen(ticket: KitchenTicketModel, cols: number): Uint8Array {
  const paper = new EscPosBuilder(cols);
  printHead(paper, ticket);
  paper.divider().emptyLine();
  for (const line of ticket.lines) printLine(paper, line, ticket.fontSize ?? 'LARGE');
  if (ticket.note) paper.emptyLine().line(`Nota: ${ticket.note}`);
  return paper.emptyLine().cut().build();
}

function printHead(paper: EscPosBuilder, ticket: KitchenTicketModel) {
  const { pickupCode, orderNumber, roundLabel, customerPhone, stationLabel, deliveryAddress } =
    ticket;
  const name = ticket.orderName ?? ticket.customerName;
  paper.emptyLine().emptyLine().emptyLine();
  if (pickupCode) paper.qr(pickupCode, { module: 5 });
  paper.centerBold('COMANDA COCINA');
  if (orderNumber != null) paper.blackBand(`ORD: ${orderNumber}`);
  paper.center(ticket.issuedAtLabel ?? formatNumericDateTime(ticket.issuedAt, { year: false }));
  paper.blackBand(printServiceLabel(ticket.diningMode, ticket.tableLabel) ?? '');
  if (roundLabel) paper.centerTall(`>> ${roundLabel.toUpperCase()} <<`);
  if (name) paper.emptyLine().centerBold('PARA:').bigCenter(name.toUpperCase());
  if (customerPhone) paper.center(customerPhone);
  if (stationLabel) paper.centerBold(`>> ${stationLabel.toUpperCase()} <<`);
  if (deliveryAddress) paper.centerBold(`Entregar en: ${deliveryAddress}`);
}

function printLine(paper: EscPosBuilder, line: KitchenTicketLine, size: KitchenFontSize) {
  const { dish, detail } = SIZES[size] ?? SIZES.NORMAL;
  const text = dishText(line, ' x ');
  if (line.groupBreakBefore) paper.divider();
  if (line.removedIngredient) paper.blackBand(text);
  else dish(paper, text);
  if (line.note) detail(paper, `   * Nota: ${line.note}`);

  // Ingredients left out one after the other form one black block.
  let removals: string[] = [];
  for (const option of line.options ?? []) {
    if (isRemoval(option)) {
      removals.push(option);
      continue;
    }
    paper.blackBand(...removals);
    removals = [];
    detail(paper, `   - ${option}`);
  }
  paper.blackBand(...removals);
}
