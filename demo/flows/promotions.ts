/*
 * Lets a business edit its promotions and coupon codes, and works out what they take off a sale.
 * The quote and the apply routes both get their amounts from deductionsFor, but the quote only
 * adds them up, while applyPromotions writes them to the order as adjustments. An order holds one
 * coupon through promotionCodeId, which must be set before applyPromotions runs, because that is
 * where it looks for the code. Adjustments made here carry a promotionId, and by that mark the
 * next run finds and replaces them.
 */
import { Decimal } from 'decimal.js';
import { z } from 'zod';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { need } from '../engine/access';
import { readBody } from '../engine/body';
import { addCollection } from '../engine/collection';
import { newId } from '../engine/ids';
import { found, Refusal } from '../engine/refusal';
import type { Flow, Request, Service } from '../engine/service';
import type { Promotion, PromotionCode } from '../records/promotions';
import type { Order } from '../records/sales';
import { put, rowsOf } from '../state';
import { changed, isOpen, orderNamed, orderView } from './orderBook';
import { orderItemBody, priceItem } from './pricing';
import { codeTyped, deductionsFor, usesOf } from './promotionRules';

const EDIT = PERMISSIONS.CATALOG_EDIT_PRODUCT;

const ids = z.array(z.string()).optional();
const count = z.int().min(1).optional();
const instant = z.iso.datetime().nullable();

/**
 * Fields that may be empty are nullable but not optional, so a new promotion must send them as
 * null. Unknown keys are refused at the top level, while conditions and rewards are loose and let
 * extra keys through.
 */
const promotionBody = z.strictObject({
  name: z.string().min(1).max(140),
  description: z.string().max(500).nullable(),
  type: z.enum(['ORDER_DISCOUNT', 'ITEM_DISCOUNT', 'BUY_X_GET_Y', 'FREE_ITEM', 'CUSTOM']),
  priority: z.int().min(0),
  isActive: z.boolean(),
  salesChannel: z.enum(['BOTH', 'POS', 'COMMERCE']),
  startsAt: instant,
  endsAt: instant,
  stackable: z.boolean(),
  exclusiveGroup: z.string().max(60).nullable(),
  conditions: z.looseObject({
    minOrderAmount: z.number().min(0).optional(),
    categoryIds: ids,
    productIds: ids,
    minQuantity: count,
    buyProductIds: ids,
    buyQuantity: count,
    getProductIds: ids,
    getQuantity: count,
    triggerProductIds: ids,
    triggerCategoryIds: ids,
    minTriggerQuantity: count,
  }),
  rewards: z.looseObject({
    discountType: z.enum(['PERCENT', 'FIXED']).optional(),
    discountValue: z.number().min(0).optional(),
    freeProductIds: ids,
    freeQuantity: count,
  }),
});

/**
 * Shared by creating and changing a code. The promotion and the text of the code are not among
 * them, so a change that names either fails the schema.
 */
const codeFields = {
  maxUses: z.int().min(1).nullable(),
  maxUsesPerCustomer: z.int().min(1).nullable(),
  validFrom: instant,
  validTo: instant,
  isActive: z.boolean(),
};
const codeBody = z.strictObject({
  promotionId: z.string(),
  code: z.string().regex(/^[A-Z0-9_-]{3,40}$/),
  ...codeFields,
});

const quoteBody = z.strictObject({
  items: z.array(orderItemBody),
  diningMode: z.enum(['DINE_IN', 'TAKEAWAY', 'DELIVERY']),
  couponCode: z.string().optional(),
});

/**
 * The dates are compared as ISO text. Equal start and end pass here, whereas checkCode refuses
 * them for a coupon. The limit of 100 holds for PERCENT only: a FIXED discount of 150 is accepted.
 */
function checkPromotion({ startsAt, endsAt, rewards }: Promotion): void {
  if (startsAt && endsAt && startsAt > endsAt) {
    throw new Refusal(400, 'PROMOTION_INVALID_DATES', 'La fecha de fin va después del inicio.');
  }
  if (rewards.discountType === 'PERCENT' && (rewards.discountValue ?? 0) > 100) {
    throw new Refusal(400, 'PROMOTION_DISCOUNT_OUT_OF_RANGE', 'El porcentaje va de 0 a 100.');
  }
}

/** Replaces what the promotions took off before by what they take off now. */
function applyPromotions(service: Service, order: Order) {
  if (!isOpen(order)) throw new Refusal(409, 'POS_ORDER_CLOSED', 'La orden está cerrada.');
  const code = service.state.promotionCodes.get(order.promotionCodeId ?? '');
  // Adjustments without a promotionId were not made by a promotion and stay. With a manual 5.00
  // and an old promotion of 10.00, a run that now yields 8.00 leaves 5.00 and 8.00, so repeated
  // runs do not pile up.
  order.adjustments = order.adjustments.filter(({ promotionId }) => !promotionId);
  for (const { promotion, discounts } of deductionsFor(service, order, code)) {
    for (const discount of discounts) {
      order.adjustments.push({
        id: newId(),
        offlineId: null,
        type: 'DISCOUNT',
        ...discount,
        reason: promotion.name,
        promotionId: promotion.id,
        createdAt: service.clock.iso(),
      });
    }
  }
  return changed(service, order);
}

export const promotions: Flow = (api, service) => {
  // A code of another business and a deleted one are treated like one that does not exist, so the
  // caller gets the same answer for all three.
  const codeNamed = (c: Request): PromotionCode => {
    const code = service.state.promotionCodes.get(c.req.param('id') ?? '');
    const isOwn = code?.tenantId === c.get('caller').tenant.id && !code.deletedAt;
    return found(isOwn ? code : null, 'el cupón');
  };
  // The number of uses is counted by usesOf whenever a code is shown; it is not a field that a
  // request can set.
  const codeView = (code: PromotionCode) => {
    const { tenantId, deletedAt, ...view } = code;
    return { ...view, currentUses: usesOf(service.state, code) };
  };
  const checkCode = (code: PromotionCode) => {
    if (code.validFrom && code.validTo && code.validFrom >= code.validTo) {
      throw new Refusal(400, 'PROMOTION_CODE_INVALID_DATES', 'El término va después del inicio.');
    }
    // The row's own id is left out, or a code would clash with itself on every change. Deleted
    // codes do not count, so their text can be used again.
    const isTaken = rowsOf(service.state.promotionCodes, code.tenantId).some(
      (other) => other.id !== code.id && other.code === code.code && !other.deletedAt,
    );
    if (isTaken) throw new Refusal(409, 'PROMOTION_CODE_DUPLICATE', 'El código ya existe.');
    return code;
  };

  // One that is deleted is only switched off, and stays on the list.
  api.delete('/promotions/:id', (c) => {
    need(c.get('caller'), EDIT);
    const promotion = service.state.promotions.get(c.req.param('id'));
    const isOwn = promotion?.tenantId === c.get('caller').tenant.id;
    found(isOwn ? promotion : null, 'la promoción').isActive = false;
    return c.body(null, 204);
  });
  addCollection<Promotion>(api, service, {
    path: 'promotions',
    what: 'la promoción',
    rows: (state) => state.promotions,
    body: promotionBody,
    // There is nothing to fill in, since promotionBody already demands a value for each of its
    // fields. The cast only satisfies the type.
    defaults: () => ({}) as Omit<Promotion, 'id' | 'tenantId' | 'deletedAt'>,
    may: { read: PERMISSIONS.CATALOG_VIEW, create: EDIT, change: EDIT },
    check: checkPromotion,
  });

  api.get('/promotion-codes', (c) => {
    need(c.get('caller'), PERMISSIONS.CATALOG_VIEW);
    const codes = rowsOf(service.state.promotionCodes, c.get('caller').tenant.id);
    return c.json(codes.filter(({ deletedAt }) => !deletedAt).map(codeView));
  });
  api.post('/promotion-codes', async (c) => {
    need(c.get('caller'), EDIT);
    const { tenant } = c.get('caller');
    const body = await readBody(c, codeBody);
    // The promotion must belong to the same business before a code may point to it.
    const promotion = service.state.promotions.get(body.promotionId);
    found(promotion?.tenantId === tenant.id ? promotion : null, 'la promoción');
    // checkCode hands back the row it was given, and throws before put can store a bad one.
    const code = checkCode({ ...body, id: newId(), tenantId: tenant.id, deletedAt: null });
    return c.json(codeView(put(service.state.promotionCodes, code)), 201);
  });
  api.patch('/promotion-codes/:id', async (c) => {
    need(c.get('caller'), EDIT);
    const code = codeNamed(c);
    const changes = await readBody(c, z.strictObject(codeFields).partial());
    // The check runs on a merged copy, so a refused change leaves the stored code as it was.
    // Merging matters when only one date is sent: a new validTo is compared with the validFrom
    // already stored.
    checkCode({ ...code, ...changes });
    return c.json(codeView(Object.assign(code, changes)));
  });
  api.delete('/promotion-codes/:id', (c) => {
    need(c.get('caller'), EDIT);
    codeNamed(c).deletedAt = service.clock.iso();
    return c.body(null, 204);
  });

  api.post('/pos-orders/quote-promotions', async (c) => {
    const { items, diningMode, couponCode } = await readBody(c, quoteBody);
    const caller = c.get('caller');
    // No order exists yet, so the sale has an empty id and takes its place from the caller's
    // branch.
    const sale = { id: '', diningMode, locationId: caller.branchId ?? undefined };
    const priced = items.map((item) => priceItem(service, caller, sale, item));
    // The result has three forms: undefined when no coupon was typed, a string with the reason for
    // a refusal, or the code itself. The next line keeps only the code, so a refused coupon still
    // gets a quote with the other promotions.
    const typed = couponCode ? codeTyped(service, caller.tenant.id, couponCode) : undefined;
    const code = typeof typed === 'string' ? undefined : typed;
    const deductions = deductionsFor(service, { tenantId: caller.tenant.id, items: priced }, code);
    const total = deductions.reduce((sum, { amount }) => sum.plus(amount), new Decimal(0));
    // A coupon that exists is still reported as not valid when its promotion is missing from the
    // deductions for these items.
    const isUsed = deductions.some(({ promotion }) => promotion.id === code?.promotionId);
    // Without a coupon this also ends up as NOT_FOR_THIS_SALE, but the text goes nowhere, because
    // the reply leaves out the coupon part when typed is undefined.
    const reason = typeof typed === 'string' ? typed : isUsed ? undefined : NOT_FOR_THIS_SALE;
    return c.json({
      promotionDiscount: total.toFixed(2),
      ...(typed !== undefined && { coupon: { valid: !reason, reason } }),
    });
  });

  api.post('/pos-orders/:id/apply-promotions', (c) => {
    const order = orderNamed(service, c);
    // A closed order is returned unchanged instead of refused. The check has to be here because
    // applyPromotions throws a 409 for it.
    return c.json(isOpen(order) ? applyPromotions(service, order) : orderView(order));
  });

  api.post('/pos-orders/:id/apply-code', async (c) => {
    const order = orderNamed(service, c);
    const body = await readBody(c, z.strictObject({ code: z.string() }));
    const known = service.state.promotionCodes.get(order.promotionCodeId ?? '');
    // Codes are stored in capitals, so the typed text is trimmed and raised first: " promo10 "
    // matches PROMO10.
    const isThere = known?.code === body.code.trim().toUpperCase();
    if (isThere && service.settings.refusesRepeatedCoupons) {
      throw new Refusal(400, 'INVALID_COUPON_CODE', 'El cupón ya no se puede usar.');
    }
    const { id: orderId, customerId } = order;
    const code = codeTyped(service, order.tenantId, body.code, { orderId, customerId });
    if (typeof code === 'string') throw new Refusal(400, 'INVALID_COUPON_CODE', code);
    // A trial run with the new code, before the order is touched. If its promotion takes nothing
    // off, the order keeps the coupon and adjustments it had.
    const isUsed = deductionsFor(service, order, code).some(
      ({ promotion }) => promotion.id === code.promotionId,
    );
    if (!isUsed) throw new Refusal(400, 'INVALID_COUPON_CODE', NOT_FOR_THIS_SALE);
    if (!isOpen(order)) throw new Refusal(409, 'POS_ORDER_CLOSED', 'La orden está cerrada.');
    // This replaces an earlier coupon, and applyPromotions then drops the discounts that came with
    // it.
    order.promotionCodeId = code.id;
    return c.json(applyPromotions(service, order));
  });
};

const NOT_FOR_THIS_SALE = 'El pedido no cumple las condiciones del cupón.';
