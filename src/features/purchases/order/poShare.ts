import { buildWhatsAppUrl } from '@/core/text/whatsApp';

type Addressee = { name: string | null | undefined; phone: string | null | undefined };

function buildPoShareText(supplierName: string | null | undefined, poNumber: string, link: string) {
  const name = supplierName?.trim();
  return `${name ? `Hola ${name}` : 'Hola'}, te comparto la orden de compra ${poNumber}: ${link}`;
}

/** The page on which the supplier confirms the order, and the roads on which its address gets there. */
export function resolvePoShareTarget(
  origin: string,
  token: string,
  poNumber: string,
  { name, phone }: Addressee,
) {
  const link = `${origin}/oc/${token}`;
  const text = buildPoShareText(name, poNumber, link);
  return { link, text, waUrl: buildWhatsAppUrl(phone, text) };
}
