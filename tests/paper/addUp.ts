const pesos = (amount: string) => Number(amount.replace(/[$.]/g, ''));
const sum = (amounts: readonly number[]) => amounts.reduce((one, other) => one + other, 0);

/**
 * Adds up a bill as a guest does with a pocket calculator: every dish and extra, then every line above the
 * total.
 */
export function addUp(rows: readonly string[]) {
  const at = (label: string) => rows.findIndex((row) => new RegExp(`^${label}\\b`).test(row));
  const amounts = rows.slice(at('Subtotal'), at('TOTAL') + 1).map((row) => pesos(lastWord(row)));
  const total = amounts.pop();
  return {
    dishes: sum(rows.slice(0, at('Subtotal')).map(priceIn)),
    subtotal: amounts[0],
    sums: sum(amounts),
    total,
  };
}

const lastWord = (row: string) => row.split(' ').at(-1) ?? '';

/** "Lomo x2  $8.900", "+ Palta ($500)", or on a page "2× Lomo | $17.800", which has the extras in it. */
function priceIn(row: string): number {
  const [, count, each] = /x([\d.]+) {2}(-?\$[\d.]+)$/.exec(row) ?? [];
  if (count && each) return Number(count) * pesos(each);
  const [, extra] = /^(?!·).*\((-?\$[\d.]+)\)$/.exec(row) ?? [];
  const [, amount = '0'] = / \| (-?\$[\d.]+)$/.exec(row) ?? [];
  return pesos(extra ?? amount);
}
