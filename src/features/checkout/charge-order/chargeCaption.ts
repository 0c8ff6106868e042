type Charged = { isPricing: boolean; begun: unknown };

/** What the large sum is. */
export function chargeCaption({ isPricing, begun }: Charged, label: string, isPart: boolean) {
  if (isPricing) return `Buscando ${isPart ? 'pagos' : 'promociones'}…`;
  return `Orden ${label} · ${begun ? 'total' : 'a cobrar'}`;
}
