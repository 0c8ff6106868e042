import { normalizeGiftCardCode } from '@/domain/guests/gift-cards/normalizeGiftCardCode';
import { orderIdFromQr } from './orderIdFromQr';

const PICKUP_TOKEN = /^[\da-f]{32}$/i;
const QR_POINT_LINK = /^https?:\/\/[^/\s]+\/q\/([\da-f]{8}(?:-[\da-f]{4}){3}-[\da-f]{12})\/?$/i;
const GIFT_CARD = /^KOVA(?:-[\dA-F]{4}){3}$/;
const SCALE_BARCODE = /^2(\d{5})\d{7}$/;

/** The code of an order's ticket, or the token of a pickup. */
export const isOrderCode = (scanned: string) =>
  PICKUP_TOKEN.test(scanned.trim()) || orderIdFromQr(scanned) !== null;

/** The id behind the code that guests order with. */
export const qrPointIdFromScan = (scanned: string): string | null =>
  QR_POINT_LINK.exec(scanned.trim())?.[1]?.toLowerCase() ?? null;

export const isGiftCardCode = (scanned: string) => GIFT_CARD.test(normalizeGiftCardCode(scanned));

/** The product's number on the label of a weighing scale, whose other digits change with the weight. */
export function parseScaleBarcode(code: string): { plu: string } | null {
  const plu = SCALE_BARCODE.exec(code)?.[1];
  return plu ? { plu } : null;
}
