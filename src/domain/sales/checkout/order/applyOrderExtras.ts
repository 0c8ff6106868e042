type Extras = { orderId: string; couponCode: string; hasLoyaltyRedeem: boolean };

type ExtrasOperations = {
  applyPromotions: (orderId: string) => Promise<unknown>;
  applyCoupon: (orderId: string, code: string) => Promise<unknown>;
  redeemLoyalty: (orderId: string) => Promise<unknown>;
  fetchTotal: (orderId: string) => Promise<number>;
};

type ExtrasResult = { ok: true; payable: number } | { ok: false; reason: 'coupon-failed' };

/** Takes off the bill what the customer is entitled to, and answers what is left of it. */
export async function applyOrderExtras(
  { orderId, couponCode, hasLoyaltyRedeem }: Extras,
  operations: ExtrasOperations,
): Promise<ExtrasResult> {
  // Nobody has asked for the promotions, so a sale never fails for them.
  await operations.applyPromotions(orderId).catch(() => undefined);
  const code = couponCode.trim();
  if (code) {
    try {
      await operations.applyCoupon(orderId, code);
    } catch {
      return { ok: false, reason: 'coupon-failed' };
    }
  }
  const payable = await operations.fetchTotal(orderId);
  if (!hasLoyaltyRedeem) return { ok: true, payable };
  await operations.redeemLoyalty(orderId);
  return { ok: true, payable: await operations.fetchTotal(orderId) };
}
