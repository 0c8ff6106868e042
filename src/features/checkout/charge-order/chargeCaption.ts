import { includedNote } from '@/domain/sales/payments/includedNote';

type Charged = { isPricing: boolean; begun: unknown };
type Sum = Charged & { surcharge: number; tip: number };

const searching = (isPart: boolean) => `Buscando ${isPart ? 'pagos' : 'promociones'}…`;

/** What the large sum is. */
export const chargeCaption = ({ isPricing, begun }: Charged, label: string, isPart: boolean) =>
  isPricing ? searching(isPart) : `Orden ${label} · ${begun ? 'total' : 'a cobrar'}`;

/** The same beside a title that names the order and says that it is charged, with what the sum includes. */
export function captionBesideTitle({ isPricing, begun, surcharge, tip }: Sum, isPart: boolean) {
  if (isPricing) return searching(isPart);
  return [begun ? 'total' : '', includedNote(surcharge, tip)].filter(Boolean).join(' · ');
}
