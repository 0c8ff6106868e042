/** Shares a tip out over payments, in whole pesos. What rounding leaves over goes to the first. */
export function distributeTip(amounts: readonly number[], tip: number): number[] {
  const sum = amounts.reduce((total, amount) => total + amount, 0);
  const shares = amounts.map((amount) =>
    tip > 0 && sum > 0 ? Math.floor((tip * amount) / sum) : 0,
  );
  const left = Math.max(tip, 0) - shares.reduce((total, share) => total + share, 0);
  return shares.map((share, index) => (index === 0 ? share + left : share));
}
