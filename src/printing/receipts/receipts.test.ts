/*
 * Covers both ends of a receipt: which heading, footer and logo buildReceiptMeta picks from the
 * branch, the business and the extras of one print, and what receiptToHtml makes of the formatted
 * result. The page is compared as rows of text through pageText, so its styles don't matter here.
 */
import { pageText } from '#tests/paper/pageText';
import { sampleItem, sampleOption, sampleOrder } from '#tests/paper/sampleOrder';
import type { BranchSettings } from '@/domain/branches/types';
import { formatReceipt, type ReceiptMeta } from '../documents/formatReceipt';
import { buildReceiptMeta } from './buildReceiptMeta';
import { receiptToHtml } from './receiptToHtml';

const LOGO = { menuLogoUrl: 'https://cdn.example/logo.png' };
/**
 * Stands as both input and expectation below: these extras must come through unchanged.
 */
const SOLD = {
  cashierName: 'Ana',
  tableLabel: '4',
  payments: [{ method: 'Efectivo', amount: '10000' }],
  change: '1100',
  othersDue: 1700,
};

// Each case holds the branch's settings, the extras and the part of the result that matters. Blank
// texts count as missing: a heading of two spaces gives way to ' Centro ', which comes out
// trimmed. A footer among the extras beats the branch's, and 'CUENTA' shows even where the layout
// hides footers.
it.each<[Partial<BranchSettings> | undefined, object, Partial<ReceiptMeta>]>([
  [undefined, {}, { businessName: 'Kova POS', footer: undefined, logoUrl: null }],
  [{ ticketHeaderText: '  ' }, { branchName: ' Centro ' }, { businessName: 'Centro' }],
  [{ ticketHeaderText: ' Boldo ' }, { branchName: 'Centro' }, { businessName: 'Boldo' }],
  [{ ticketFooterText: 'Vuelva pronto' }, { footer: ' ' }, { footer: 'Vuelva pronto' }],
  [{ ticketFooterText: 'Vuelva pronto' }, { footer: 'CUENTA' }, { footer: 'CUENTA' }],
  [
    { receiptLayoutJson: { showFooter: false } },
    { footer: 'CUENTA' },
    { layoutConfig: { showFooter: true }, isBill: true },
  ],
  [undefined, SOLD, SOLD],
  [{ ...LOGO, ticketShowLogo: false }, {}, { logoUrl: null }],
  [{ ...LOGO, ticketShowLogo: true }, {}, { logoUrl: LOGO.menuLogoUrl }],
])('heads receipts with the settings %j and %j', (settings, extra, meta) => {
  expect(buildReceiptMeta(settings as BranchSettings, undefined, extra)).toMatchObject(meta);
});

// A blank branch heading yields to the business's 'Boldo', which comes before the branch's name.
// The branch's own texts win in the second half, where no logo appears because `ticketShowLogo`
// isn't set, although both sides have one.
it('heads receipts with the texts of the business where the branch has none', () => {
  const business = { receiptHeader: 'Boldo', receiptFooter: 'Gracias', receiptLogoUrl: 'logo' };
  const texts = { businessName: 'Boldo', footer: 'Gracias', logoUrl: 'logo' };
  const undecided = { ticketHeaderText: ' ', ticketShowLogo: true };
  expect(buildReceiptMeta(undecided, business, { branchName: 'Centro' })).toMatchObject(texts);
  const own = { ticketHeaderText: 'Centro', ticketFooterText: 'Chao', ...LOGO };
  const ownTexts = { businessName: 'Centro', footer: 'Chao', logoUrl: null };
  expect(buildReceiptMeta(own, business)).toMatchObject(ownTexts);
});

it('shows a receipt as a page, with nothing in it but text', () => {
  const order = sampleOrder({
    orderName: 'José "Pepe" <b>',
    items: [
      sampleItem('Lomo & <script>', { options: [sampleOption('Sin cebolla')] }),
      sampleItem('Té', { quantity: 2, unitPrice: '1500.00', lineTotal: '3000.00' }),
    ],
    subtotal: '7500.00',
    depositTotal: '0',
    total: '6500.00',
  });
  // The amounts fit together: 4500 + 3000 = 7500, less 1000 of discounts is 6500, and 10000 paid
  // leaves 3500 of change.
  const receipt = formatReceipt(order, {
    businessName: 'Boldo',
    cashierName: 'Ana',
    payments: [{ method: 'Efectivo', amount: '10000' }],
    change: '3500',
    paidAt: new Date().toISOString(),
    showTaxLine: false,
  });
  // The date label is taken from the receipt itself, so the test needs no fixed clock.
  expect(pageText(receiptToHtml(receipt))).toEqual([
    'Boldo',
    'Orden #128',
    'Para: José &quot;Pepe&quot; &lt;b&gt;',
    receipt.issuedAtLabel,
    'Cajero: Ana',
    '---',
    'Lomo &amp; &lt;script&gt; | $4.500',
    '· Sin cebolla',
    '2× Té | $3.000',
    '---',
    'Subtotal | $7.500',
    'Descuentos | -$1.000',
    'TOTAL | $6.500',
    '---',
    'Efectivo | $10.000',
    'Vuelto | $3.500',
    'Gracias por su compra',
  ]);
});
