/*
 * Checks the headline, its font size, the file name and the reasons for not printing, each as a
 * table of cases. The first table runs the headline through cutName before it is measured, while
 * the file name comes from the whole label.
 */
import { cutName } from '@/core/text/cutName';
import { posterHeadlineSize, qrPosterFileName, qrPosterHeadline } from './posterTexts';
import type { QrPosterGate } from './qrPosterBlock';
import { qrPosterBlock } from './qrPosterBlock';

test.each([
  ['TABLE', ' 5 ', 'MESA 5', 132, 'qr-mesa-5.png'],
  ['TABLE', null, 'MESA', 132, 'qr-mesa.png'],
  ['KIOSK', ' ', 'PEDÍ ACÁ', 132, 'qr-pedi-aca.png'],
  ['KIOSK', 'Barra Ñandú', 'BARRA ÑANDÚ', 104, 'qr-barra-nandu.png'],
  ['KIOSK', '¡¡!!', '¡¡!!', 132, 'qr-punto.png'],
  ['KIOSK', 'Terraza del jardín', 'TERRAZA DEL JARDÍN', 80, 'qr-terraza-del-jardin.png'],
  [
    'KIOSK',
    'Terraza del jardín sur 2',
    'TERRAZA DEL JARDÍN… 2',
    62,
    'qr-terraza-del-jardin-sur-2.png',
  ],
] as const)('%s %p is headed %s', (kind, label, printed, size, fileName) => {
  // "TERRAZA DEL JARDÍN SUR 2" has 24 characters, so it is cut to 21, which gives size 62. Its
  // file name still holds "sur".
  const headline = cutName(qrPosterHeadline({ kind, label }), 22);
  expect(headline).toBe(printed);
  expect(posterHeadlineSize(headline)).toBe(size);
  expect(qrPosterFileName({ kind, label })).toBe(fileName);
});

// The rows that break several conditions show which reason wins: a missing id, then a lost table
// code, then an inactive point.
test.each<[string | undefined, Partial<QrPosterGate>]>([
  [undefined, {}],
  [undefined, { tableQrToken: 'mesa' }],
  ['Todavía no hay un QR generado', { permanentId: '', tableQrToken: null, isActive: false }],
  ['Esta mesa se quedó sin código', { tableQrToken: null, isActive: false }],
  ['Este punto QR está desactivado', { isActive: false }],
])('warns "%s" of %j', (title, gate) => {
  expect(qrPosterBlock({ permanentId: 'id', isActive: true, ...gate })?.title).toBe(title);
});
