/**
 * Offers the two ways to state prices, and reads and checks a typed percentage.
 */
export const TAX_MODE_OPTIONS = [
  {
    value: 'INCLUSIVE',
    label: 'Mis precios ya incluyen el IVA',
    hint: 'Lo habitual en Chile: el cliente paga lo que dice la carta.',
  },
  {
    value: 'EXCLUSIVE',
    label: 'El IVA se suma al cobrar',
    hint: 'Precios netos; el impuesto aparece aparte en el ticket.',
  },
] as const;

export const readPercentage = (text: string) => Number(text.trim().replace(',', '.'));

export function validateTaxPercentage(text: string): string | undefined {
  const percentage = readPercentage(text);
  // Number('') is 0, so without the first test an empty field would pass as a tax of 0.
  if (!text.trim() || !Number.isFinite(percentage)) return 'Escribí el porcentaje, ej. 19';
  return percentage < 0 || percentage > 100 ? 'Entre 0 y 100' : undefined;
}
