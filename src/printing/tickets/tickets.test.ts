/*
 * Prints sample orders on paper of 32 columns and compares the rows, so that a change in any step
 * from order to bytes shows as text. An order goes through formatReceipt or formatKitchenTicket to
 * a model, through an encoder to bytes, and through paperText back to rows; some tests put the
 * receipt through receiptToHtml as well and expect the same of both papers. The two models below
 * are built once and shared, so tests spread them into new objects and don't change them. Where
 * rows can't show a difference, as with sizes and indents, the bytes are compared.
 */
import { pageText } from '#tests/paper/pageText';
import { paperText } from '#tests/paper/paperText';
import { sampleItem, sampleOption, sampleOrder } from '#tests/paper/sampleOrder';
import { todayIso } from '@/core/dates/dates';
import type { PrintedOrder } from '@/domain/orders/printedOrder';
import { formatKitchenTicket, type KitchenTicketModel } from '../documents/formatKitchenTicket';
import { formatReceipt, type ReceiptMeta, type ReceiptModel } from '../documents/formatReceipt';
import { DEFAULT_RECEIPT_LAYOUT } from '../documents/receiptLayout';
import { receiptToHtml } from '../receipts/receiptToHtml';
import { buildTestTicket } from './buildTestTicket';
import { encodeDrawerKick } from './encodeDrawerKick';
import { encodeKitchen } from './encodeKitchen';
import { encodeReceipt } from './encodeReceipt';
import { printServiceLabel } from './printServiceLabel';

/**
 * The narrower of the two widths that a ThermalPrinter can have, where texts break soonest.
 */
const COLS = 32;
/**
 * Also a landmark: several tests look for the first one to find where the dishes of a kitchen
 * ticket begin.
 */
const DIVIDER = '-'.repeat(COLS);
const ORDER_CODE = '<KOVA:ORDER:7d9f2f0e-5b1c-4a55-9d1e-0c8b7a6f5e4d>';

const receiptText = (receipt: ReceiptModel) => paperText(encodeReceipt(receipt, COLS), COLS);
const kitchenText = (ticket: KitchenTicketModel) => paperText(encodeKitchen(ticket, COLS), COLS);

/**
 * The money agrees: 24.000 received less 700 of change is the total of 23.300. The table has its
 * word already, which must not come out as "MESA MESA 4". It is paid at the moment of loading, as
 * an older payment would add a row "Impreso:" to the full receipt expected below.
 */
const receipt = formatReceipt(sampleOrder(), {
  businessName: 'Boldo\nMerced 480',
  branchName: 'Ñuñoa',
  cashierName: 'Camila',
  tableLabel: 'mesa 4',
  payments: [{ method: 'Efectivo', amount: '24000.00' }],
  change: '700.00',
  paidAt: new Date().toISOString(),
});
const kitchenTicket = formatKitchenTicket(sampleOrder());

it('a receipt that is printed well after the payment says when, as it could pass for that of a later sale', () => {
  // Gives two answers, for the thermal paper and for the page, since both have to carry the row.
  const waiting = (minutes: number, order?: Partial<PrintedOrder>) => {
    const paidAt = new Date(Date.now() - minutes * 60_000).toISOString();
    const paper = formatReceipt(sampleOrder(order), { businessName: 'Boldo', paidAt });
    const texts = [receiptText(paper), pageText(receiptToHtml(paper))];
    return texts.map((rows) => rows.some((row) => row.startsWith('Impreso:')));
  };
  // The limit lies somewhere between half a minute and two minutes.
  expect(waiting(0.5)).toEqual([false, false]);
  expect(waiting(2)).toEqual([true, true]);
  // With all of the 1.000 still owed, even ten minutes bring no such row: there is no sale yet to
  // take it for.
  const owed = { total: '1000.00', amountPaid: '0.00' };
  expect(waiting(10, owed)).toEqual([false, false]);
});

it('prints a receipt', () => {
  // The label is fixed because the date of the sample would vary. The amounts add up: two at
  // 8.900, the eggs at 2.000 and the cheese at 4.500 make 24.300, and the discount leaves 23.300.
  // The IVA is part of that total and is not added to it.
  expect(receiptText({ ...receipt, issuedAtLabel: '15-01-2025' })).toEqual([
    'BOLDO',
    'MERCED 480',
    'Nunoa',
    '[ORD: 128]',
    'Fecha:                15-01-2025',
    'Cajero:                   Camila',
    '[MESA 4]',
    'Nombre:               Jose Nandu',
    DIVIDER,
    'Lomo saltado          x2  $8.900',
    '+ Sin Aji',
    '+ 4x Huevo frito ($2.000)',
    'Sin cebolla               x1  $0',
    'Papas fritas              x2  $0',
    DIVIDER,
    'Queso (Mantecoso) -   x1  $4.500',
    '0.25 kg',
    DIVIDER,
    'Subtotal:                $24.300',
    'Descuentos:              -$1.000',
    'TOTAL:                   $23.300',
    DIVIDER,
    'IVA incluido:             $3.720',
    'Efectivo                 $24.000',
    'Vuelto:                     $700',
    'Escanea la orden',
    ORDER_CODE,
    'Gracias por su compra',
    '✂',
  ]);
});

it('prints only what a receipt without prices and a plain layout hold', () => {
  const { lines, ...rest } = receipt;
  const layout = {
    ...receipt.layout,
    orderNumberShow: false,
    showCashier: false,
    showFooter: false,
  };
  // With "1x " before it, the name up to its comma takes exactly 32 columns, so the row is full
  // and still not broken early.
  const long = { quantity: 1, name: 'Empanadas de pino de la casa, con ají' };
  // Keeps the last dish only and adds one that has no price at all, which is why the model needs a
  // cast below. Without a table, the band falls back to the dining mode.
  const plain = {
    ...rest,
    lines: [...lines.slice(-1), long],
    layout,
    hidePrices: true,
    tableLabel: null,
  };
  expect(receiptText({ ...plain, issuedAtLabel: 'hoy' } as ReceiptModel)).toEqual([
    'BOLDO',
    'MERCED 480',
    'Nunoa',
    'Fecha:                       hoy',
    '[COMER AQUI]',
    'Nombre:               Jose Nandu',
    DIVIDER,
    DIVIDER,
    '1x Queso (Mantecoso) - 0.25 kg',
    '1x Empanadas de pino de la casa,',
    'con aji',
    'Escanea la orden',
    ORDER_CODE,
    '✂',
  ]);
});

// The sums follow from a total of 23.300: 5.000 paid leaves 18.300, and 1.700 of the other orders
// makes 20.000 for the table. What the others owe is told on a bill only, and so is "PAGADA": the
// same paid order without isBill says nothing.
it.each<[string, Partial<PrintedOrder>, string[], Partial<ReceiptMeta>?]>([
  [
    'part of a bill is paid',
    { status: 'PREPARING', amountPaid: '5000.00' },
    ['POR PAGAR', 'Pagado -$5.000', 'POR PAGAR $18.300'],
  ],
  ['nothing is paid', { status: 'PREPARING', amountPaid: '0.00' }, ['POR PAGAR']],
  [
    'the other orders of the table are open, too',
    { status: 'PREPARING', amountPaid: '5000.00' },
    [
      'Pagado -$5.000',
      'POR PAGAR $18.300',
      'Solo la orden #128 $18.300',
      'Toda la mesa debe $20.000',
    ],
    { isBill: true, othersDue: 1700 },
  ],
  ['all of it is paid', { status: 'PREPARING', amountPaid: '23300.00' }, [], { othersDue: 1700 }],
  [
    'a bill is paid already',
    { status: 'PREPARING', amountPaid: '23300.00' },
    ['PAGADA'],
    { isBill: true },
  ],
  ['an order was voided', { status: 'VOIDED' }, ['ANULADA']],
  ['its money went back', { status: 'REFUNDED', amountPaid: '23300.00' }, ['REEMBOLSADA']],
])('says on each paper that %s', (_what, order, expected, meta = {}) => {
  const paper = formatReceipt(sampleOrder(order), { businessName: 'Boldo', ...meta });
  for (const text of [receiptText(paper), pageText(receiptToHtml(paper))]) {
    // Thermal rows and page rows differ in brackets, bars, colons and padding, so these go before
    // both are held to one list.
    const rows = text.map((row) => row.replace(/[[\]|:]/g, '').replace(/ +/g, ' '));
    // Picks the rows about payment, state and table. The "ada$" is for ANULADA and REEMBOLSADA,
    // which the other words would miss. A row too many fails as well as a missing one.
    expect(rows.filter((row) => /pag|ada$|mesa|solo/i.test(row))).toEqual(expected);
  }
});

it('breaks the texts of a receipt between words', () => {
  const businessName = 'Boldo\nAvenida Providencia 1234, local 12';
  const footer = 'Cambios en 10 días, con este comprobante';
  const layout = { ...DEFAULT_RECEIPT_LAYOUT, businessNameEmphasis: 'big' } as const;
  const branchName = 'Mall Plaza Los Domínicos, segundo piso';
  const tableLabel = 'Terraza junto a la ventana grande';
  const payments = [{ method: 'Tarjeta de crédito Itaú', amount: '1500000' }];
  const text = { ...receipt, businessName, branchName, tableLabel, payments, footer, layout };
  const rows = receiptText(text);
  // Big letters leave 16 columns: "PROVIDENCIA 1234," would take 17, so the number moves down.
  expect(rows.slice(0, 4)).toEqual(['BOLDO', 'AVENIDA', 'PROVIDENCIA', '1234, LOCAL 12']);
  // With "segundo" the first row would take 33 columns, one too many.
  expect(rows.slice(4, 6)).toEqual(['Mall Plaza Los Dominicos,', 'segundo piso']);
  const table = ['[MESA TERRAZA]', '[JUNTO A LA]', '[VENTANA GRANDE]'];
  // The band of the table is broken to 16 columns too, and the kitchen ticket must break it in the
  // same places.
  expect(rows.filter((row) => row.startsWith('['))).toEqual(['[ORD: 128]', ...table]);
  expect(kitchenText({ ...kitchenTicket, tableLabel })).toEqual(expect.arrayContaining(table));
  const paid = rows.findIndex((row) => row.startsWith('Tarjeta'));
  // The amount takes 10 of the 32 columns and stays on the first row. That leaves 22 for the
  // label, which has 23 characters, so its last word goes below.
  expect(rows.slice(paid, paid + 2)).toEqual(['Tarjeta de credito    $1.500.000', 'Itau']);
  expect(rows.slice(-3)).toEqual(['Cambios en 10 dias, con este', 'comprobante', '✂']);
});

// Tax on top is a row before the total, as 10.000 and 1.900 make 11.900. A negative deposit lowers
// it: 10.000 less 300 is 9.700.
it.each<[string, Partial<ReceiptModel>, string[]]>([
  [
    'tax on top',
    { taxModeSnapshot: 'EXCLUSIVE', taxTotal: '1900', total: '11900' },
    ['Subtotal: $10.000', 'Impuestos: $1.900', 'TOTAL: $11.900'],
  ],
  [
    'a deposit that is given back',
    { depositTotal: '-300', total: '9700' },
    ['Subtotal: $10.000', 'Devolucion envase: -$300', 'TOTAL: $9.700'],
  ],
])('adds up with %s', (_case, totals, expected) => {
  // The case is spread last, so that it wins over the zeros, which clear the discount and tax of
  // the shared receipt.
  const text = receiptText({
    ...receipt,
    ...{ subtotal: '10000', discountTotal: '0', taxTotal: '0', ...totals },
  }).map((line) => line.replace(/ +/g, ' '));
  const first = text.indexOf('Subtotal: $10.000');
  // Takes the whole block up to the next divider, which proves too that a discount of zero gets no
  // row.
  expect(text.slice(first, text.indexOf(DIVIDER, first))).toEqual(expected);
});

// A copy that may be repeated gets the stronger warning in place of "COPIA". A late ticket of
// today shows its time only, one of another day its date as well; that text has 22 characters and
// breaks in a band of 16.
it.each<[Partial<KitchenTicketModel>, string[]]>([
  [{ isCopy: true }, ['[COPIA]']],
  [{ isCopy: true, mayBeRepeated: true }, ['[PUEDE ESTAR]', '[REPETIDA]']],
  [{ issuedAt: `${todayIso()}T16:05:00`, isOverdue: true }, ['[ATRASADA: 16:05]']],
  [{ issuedAt: '2025-01-15T16:05:00', isOverdue: true }, ['[ATRASADA: 15-01,]', '[16:05]']],
  [{}, []],
])('warns the cook of a paper with %j before anything else', (marks, expected) => {
  const text = kitchenText({ ...kitchenTicket, ...marks });
  // Row 0 is the code of the order. The marks must be all that stands between it and the heading,
  // and nothing may stand there when there are none.
  expect(text.slice(1, text.indexOf('COMANDA COCINA'))).toEqual(expected);
});

it('prints a kitchen ticket, with what is left out in black', () => {
  // A label given by the sender is printed as it is, in place of a time worked out from issuedAt.
  const ticket = { ...kitchenTicket, issuedAtLabel: '13:05', roundLabel: 'Ronda adicional' };
  // The eggs are counted for one dish here, 2 for each of the two, where the receipt above counts
  // 4 for the line. What is left out comes before what is added. The fries have a block of their
  // own, though the receipt lists them under their dish.
  expect(
    kitchenText({ ...ticket, stationLabel: 'Parrilla', deliveryAddress: 'Calle Ñuble 5' }),
  ).toEqual([
    ORDER_CODE,
    'COMANDA COCINA',
    '[ORD: 128]',
    '13:05',
    '[COMER AQUI]',
    '>> RONDA ADICIONAL <<',
    'PARA:',
    'JOSE NANDU',
    '>> PARRILLA <<',
    'Entregar en: Calle Nuble 5',
    DIVIDER,
    '2 x Lomo saltado',
    '* Nota: Termino medio, por',
    '* favor',
    '[SIN CEBOLLA]',
    '[SIN AJI]',
    '- 2x Huevo frito',
    DIVIDER,
    '2 x Papas fritas',
    DIVIDER,
    '1 x Queso (Mantecoso) - 0.25 kg',
    'Nota: Cumpleanos en la mesa',
    '✂',
  ]);
});

it('leaves out nothing that a kitchen ticket knows', () => {
  // Required makes the compiler ask for a value here as soon as the model gains a field, which
  // then has to reach the paper.
  const fields: Required<KitchenTicketModel> = {
    orderNumber: 12,
    pickupCode: 'KOVA:ORDER:1',
    orderName: 'Sofía',
    issuedAt: '2026-05-06T07:08:00',
    issuedAtLabel: '13:05',
    diningMode: 'Comer aquí',
    tableLabel: 'Terraza 4',
    stationLabel: 'Parrilla',
    roundLabel: 'Ronda adicional',
    deliveryAddress: 'Calle Ñuble 5',
    lines: [{ name: 'Cazuela', quantity: 1 }],
    note: 'Sin sal',
    fontSize: 'EXTRA_LARGE',
    isCopy: true,
    mayBeRepeated: true,
    branchName: 'Boldo Concón',
    isOverdue: true,
    customerName: 'José',
    customerPhone: '+56 9 8765 4321',
  };
  // Fields that could hide another one are emptied: with a label for the time, for instance, a
  // change of issuedAt would not show.
  const bare: KitchenTicketModel = {
    ...kitchenTicket,
    ...{ issuedAtLabel: undefined, orderNumber: null, pickupCode: '', orderName: null },
    diningMode: null,
  };
  const print = (ticket: KitchenTicketModel) => encodeKitchen(ticket, COLS).join();
  // Sets one field at a time on the bare ticket; if the bytes stay the same, the field is lost. A
  // value here must therefore differ from what the bare ticket holds or assumes. Bytes are
  // compared because a font size need not change a word.
  const lost = Object.entries(fields).filter(
    ([field, value]) => print({ ...bare, [field]: value }) === print(bare),
  );
  expect(lost).toEqual([]);
});

it('marks every row of what a guest wrote, and ends it in time', () => {
  // The last row of this note looks like a dish, and a cook would prepare it if it stood at the
  // start of a row.
  const notes = 'sin azúcar\n\n2 x Lomo a lo pobre';
  const item = sampleItem('Té', { notes });
  // Returns the rows after the first divider, without the cut at the end.
  const print = (order: Parameters<typeof sampleOrder>[0], fontSize?: 'EXTRA_LARGE') => {
    const text = kitchenText(formatKitchenTicket(sampleOrder(order), { fontSize }));
    return text.slice(text.indexOf(DIVIDER) + 1, -1);
  };
  // A line break becomes a slash, and the empty line adds no second one. Rows that go on begin
  // with a star. The note of the order fills its first row exactly, 32 columns; that of the dish
  // does too, with its indent of three.
  expect(print({ items: [item], notes })).toEqual([
    '1 x Te',
    '* Nota: sin azucar / 2 x Lomo',
    '* a lo pobre',
    'Nota: sin azucar / 2 x Lomo a lo',
    '* pobre',
  ]);
  // Twice the width leaves 16 columns: the indent and "* x Lomo a lo" take all of them.
  expect(print({ items: [item], notes: null }, 'EXTRA_LARGE')).toEqual([
    '1 x Te',
    '* Nota: sin',
    '* azucar / 2',
    '* x Lomo a lo',
    '* pobre',
  ]);
  // Uncut, 5000 letters would need more than 150 rows. The paper has to say that there is more to
  // read.
  const endless = print({ items: [], notes: 'a'.repeat(5000), orderName: 'Ana\n2 x Lomo' });
  expect(endless).toHaveLength(13);
  expect(endless.at(-1)).toMatch(/\(sigue en la orden\)$/);
  // The last words must survive in a note of over 440 characters, since a warning may stand there.
  // Both rows are joined because the break may fall within it, with a star between.
  const allergy = print({ items: [], notes: `${'Sin apuro. '.repeat(40)}Alérgica a las nueces` });
  expect(allergy.slice(-2).join(' ')).toMatch(/Alergica .*nueces$/);
  // Pictures of food become words and a cross becomes "NO". One without a word leaves a question
  // mark, so that the cook sees that something was named there. The thumb leaves nothing.
  expect(print({ items: [], notes: 'Alergia 🥜🦐, 🫎 y ❌🧅 👍🏽' })).toEqual([
    'Nota: Alergia mani camaron , ? y',
    '* NO cebolla',
  ]);
  const deliveryAddress = 'Los Aromos 12, timbre\n2 x Lomo a lo pobre';
  expect(kitchenText({ ...kitchenTicket, deliveryAddress })).toEqual(
    expect.arrayContaining(['Entregar en: Los Aromos 12,', '* timbre / 2 x Lomo a lo', '* pobre']),
  );
});

it.each([
  ['Barros Luco 🌱', 'Barros Luco vegano'],
  ['Hamburguesa vegana 🌱', 'Hamburguesa vegana'],
  ['🍅 Tomate', 'Tomate'],
  ['Salsa 🧂🔥', 'Salsa sal picante'],
  ['Pizza 🍕 (🌶️) · 0,5 kg', 'Pizza (picante) - 0,5 kg'],
  // With no word for it, there would be a line without a dish.
  ['🦄', '?'],
  // A cook with a pan is no egg.
  ['Menú del chef 👨‍🍳', 'Menu del chef'],
])('names %s on every paper: %s', (name, printed) => {
  // The same name serves as dish, extra and removal, as all three have to be put into words alike.
  const options = [sampleOption(name), sampleOption(name, { isRemoval: true })];
  const order = sampleOrder({ items: [sampleItem(name, { options })], notes: null });
  const kitchen = kitchenText(formatKitchenTicket(order));
  const sin = `[SIN ${printed.toUpperCase()}]`;
  expect(kitchen.slice(-4, -1)).toEqual([`1 x ${printed}`, `- ${printed}`, sin]);
  const unpriced = receiptText(formatReceipt(order, { businessName: 'Boldo', hidePrices: true }));
  expect(unpriced).toEqual(expect.arrayContaining([`1x ${printed}`, `+ ${printed}`]));
});

it('says of a dish that came out before the service had it that it may be repeated', () => {
  // The start of this note is a remark about the sale, and only "sin sal" comes from the guest.
  // The flan below was sold offline too, but never came out on paper.
  const out = sampleItem('Cazuela', {
    notes: 'Vendido sin conexión: 19:02, ya salió en papel · sin sal',
  });
  const late = sampleItem('Flan', { notes: 'Vendido sin conexión: 19:02' });
  // Puts the row after the code first: a warning if there is one, else the heading.
  const print = (items: PrintedOrder['items'], isCopy = false) => {
    const text = kitchenText(formatKitchenTicket(sampleOrder({ items, notes: null }), { isCopy }));
    return [text[1], ...text.slice(text.indexOf(DIVIDER) + 1, -1)];
  };
  expect(print([late])).toEqual(['COMANDA COCINA', '1 x Flan']);
  const repeated = '[PUEDE ESTAR]';
  // When everything on the ticket came out before, the warning at the top says it for all, and the
  // dish doesn't repeat it.
  expect(print([out])).toEqual([repeated, '1 x Cazuela', '* Nota: sin sal']);
  // Beside a dish that is new, the cook must know which of them is meant, so the remark stays with
  // that dish.
  const told = ['* Nota: Ya salio en papel -', '* sin sal'];
  expect(print([out, late])).toEqual([repeated, '1 x Cazuela', ...told, '1 x Flan']);
  // Some sides have a line of their own, and came out with their dish.
  const rice = sampleOption('Arroz', { ticketPriority: 2 });
  // The rice gets a line of its own through its ticketPriority. It has no note, so it has to take
  // over from its dish that it came out; otherwise it would count as new and the ticket as mixed.
  const withSide = { ...out, id: 'dish', productId: 'soup', ticketPriority: 2, options: [rice] };
  expect(print([withSide])).toEqual([repeated, '1 x Cazuela', '* Nota: sin sal', '1 x Arroz']);
  expect(print([withSide, late]).join(' ')).toMatch(/Arroz \* Nota: Ya salio en papel .*Flan$/);
  // A copy is known to repeat things, so "COPIA" replaces the warning and the remarks go.
  expect(print([out, late], true)).toEqual([
    '[COPIA]',
    '1 x Cazuela',
    '* Nota: sin sal',
    '1 x Flan',
  ]);
});

it.each([
  ['a receipt', (orderName: string) => receiptText({ ...receipt, orderName })],
  ['a kitchen ticket', (orderName: string) => kitchenText({ ...kitchenTicket, orderName })],
])('keeps %s short whatever a guest calls themselves', (_paper, print) => {
  // A name of 5000 characters may add four rows at most.
  expect(print('Ana '.repeat(1250)).length).toBeLessThan(print('Ana').length + 5);
});

it('breaks long names between words, further in than dishes begin', () => {
  // The second is not marked as a removal: a name that begins with "Sin" is enough to print it as
  // one.
  const names = ['Papas a la huancaína con huevo', 'Sin mayonesa de la casa con ajo chilote'];
  const item = sampleItem('Promo: 2 x 1 completos a elección', {
    options: names.map((name) => sampleOption(name)),
  });
  const ticket = formatKitchenTicket(sampleOrder({ items: [item], notes: null }));
  expect(kitchenText(ticket).slice(-8)).toEqual([
    '1 x Promo: 2 x 1 completos a',
    'eleccion',
    '- Papas a la huancaina con',
    'huevo',
    '[SIN MAYONESA DE]',
    '[LA CASA CON AJO]',
    '[CHILOTE]',
    '✂',
  ]);
  // The rows above come without their indent, so the bytes have to show it. In latin1 one byte is
  // one character, which keeps the search exact.
  const bytes = Buffer.from(encodeKitchen(ticket, COLS)).toString('latin1');
  expect(bytes).toContain('   eleccion');
});

it('prints what other senders put into their jobs', () => {
  const { issuedAtLabel, pickupCode, ...job } = kitchenTicket;
  // Here removals come in other forms: as a line with a flag, or as plain text that begins with
  // "sin", with or without a count before it. The quantity may be a fraction.
  const lines = [
    { name: 'Palta', quantity: 1, removedIngredient: true },
    { name: 'Pan', quantity: 1.5, options: ['2x Sin sal', 'Extra queso', 'sin miga'] },
  ];
  const text = kitchenText({
    ...{ ...job, pickupCode: '', note: null, diningMode: 'retiro', lines },
    ...{ orderName: null, customerName: 'Ana', customerPhone: '+56 9 1234 5678' },
  });
  // Without a label the time comes from issuedAt, with its date, as that is not today. The hour is
  // left open because it depends on the time zone of the machine. Without a code, the ticket
  // starts at its heading.
  expect(text[2]).toMatch(/^15-01, \d\d:05$/);
  expect(text.slice(3)).toEqual([
    '[RETIRO]',
    'PARA:',
    'ANA',
    '+56 9 1234 5678',
    DIVIDER,
    '[1 X PALTA]',
    '1.5 x Pan',
    '[2X SIN SAL]',
    '- Extra queso',
    '[SIN MIGA]',
    '✂',
  ]);
  // A receipt from a sender that knows no layout has to print with the default one.
  const { layout, ...bare } = receipt;
  expect(receiptText(bare)).toEqual(receiptText(receipt));
});

it('fails rather than print a line without a name', () => {
  const lines = [{ quantity: 1 } as ReceiptModel['lines'][number]];
  // A dish without a name would go unnoticed on paper, while an error reaches the person who
  // prints. Receipts without prices are tried apart, as they write their lines in another form.
  expect(() => encodeKitchen({ ...kitchenTicket, lines }, COLS)).toThrow();
  expect(() => encodeReceipt({ ...receipt, lines }, COLS)).toThrow();
  expect(() => encodeReceipt({ ...receipt, lines, hidePrices: true }, COLS)).toThrow();
});

// ESC E turns bold on and off, and GS ! sets the size: 0x01 is twice the height, 0x11 twice the
// width as well. Without a size, dishes print tall. The enlarged rows go back to normal before
// they end, so that the size can't spread to what follows.
it.each([
  ['NORMAL', '\x1bE\x011 x Te\n\x1bE\x00   * Nota: Frio\n'],
  [undefined, '\x1d!\x01\x1bE\x011 x Te\x1bE\x00\x1d!\x00\n\x1d!\x01   * Nota: Frio\x1d!\x00\n'],
  [
    'EXTRA_LARGE',
    '\x1d!\x11\x1bE\x011 x Te\x1bE\x00\x1d!\x00\n\x1d!\x11   * Nota: Frio\x1d!\x00\n',
  ],
] as const)('prints dishes in the size %s', (fontSize, expected) => {
  // What is for the kitchen's screens only stays there.
  const notes = 'Vendido sin conexión: 19:02, ya salió en papel · Frío';
  const order = sampleOrder({ items: [sampleItem('Té', { notes })] });
  const ticket = encodeKitchen(formatKitchenTicket(order, { fontSize }), COLS);
  expect(Buffer.from(ticket).toString('latin1')).toContain(`${DIVIDER}\n\n${expected}`);
});

// A table wins over the mode, and one of blanks counts as none. "Mesanina" only begins like the
// word, so it gets "MESA" before it. A mode that isn't listed prints in capitals as it came.
it.each([
  ['TAKEAWAY', ' 4 ', 'MESA 4'],
  [null, 'Mesa 4', 'MESA 4'],
  [null, 'Mesanina', 'MESA MESANINA'],
  ['Para llevar', ' ', 'LLEVAR'],
  ['DINE_IN', null, 'COMER AQUÍ'],
  ['Delivery', undefined, 'DELIVERY'],
  [' ', null, null],
])('heads an order for %j at the table %j with %s', (mode, table, label) => {
  expect(printServiceLabel(mode, table)).toBe(label);
});

it('tests the printer and opens the drawer', () => {
  // Sixteen more columns add just sixteen bytes.
  expect([32, 48].map((cols) => buildTestTicket(cols).length)).toEqual([144, 160]);
  // This is ESC p, the pulse for a drawer: its connector, then the times on and off.
  expect([...encodeDrawerKick()]).toEqual([0x1b, 0x70, 0x00, 0x19, 0xfa]);
});
