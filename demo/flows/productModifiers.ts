/*
 * Decides which modifier groups a product offers and under which rules. Five addChildren calls
 * maintain the records as a tree: assignments and credit pools hang on a product, mode and variant
 * rules on an assignment, and pool rules on a pool. The bundle route reads the same maps and joins
 * them into one answer for one product. It starts from the assignments whose group is active, and
 * their ids then decide which mode and variant rules go along.
 */
import { z } from 'zod';
import { addChildren } from '../engine/children';
import { found, Refusal } from '../engine/refusal';
import type { Flow } from '../engine/service';
import type {
  CreditPool,
  ModeRule,
  ModifierAssignment,
  PoolVariantRule,
  VariantRule,
} from '../records/catalog';
import { findIn, type State } from '../state';
import { count } from './catalogBodies';
import { optionsOf } from './modifierGroups';

/**
 * Nullable but not optional: a rule's body must name all three keys, though each may be null.
 */
const ruleNumbers = {
  minSelect: count.nullable(),
  maxSelect: count.nullable(),
  freeIncludedQuantity: count.nullable(),
};

export const assignmentsOf = (state: State, productId: string) =>
  state.modifierAssignments.of(productId).sort((a, b) => a.sortOrder - b.sortOrder);

const withoutTenant = <T extends { tenantId: string }>({ tenantId, ...fields }: T) => fields;

/**
 * Returns quietly when the assignment may be stored and throws a Refusal otherwise; addChildren
 * gets it as the check for assignments only.
 */
function checkAssignment(next: ModifierAssignment, state: State): void {
  // Leaving out the row's own id lets an existing assignment be changed without clashing with
  // itself.
  const isRepeated = findIn(
    state.modifierAssignments,
    (other) =>
      other.id !== next.id &&
      other.productId === next.productId &&
      other.modifierGroupId === next.modifierGroupId,
  );
  if (isRepeated) {
    throw new Refusal(409, 'PRODUCT_MODIFIER_GROUP_DUPLICATE', 'El producto ya tiene ese grupo.');
  }
  // The maximum must reach the minimum and be at least 1. So 0 to 1 passes, 2 to 1 is refused, and
  // so is 0 to 0, because Math.max(1, 0) asks for 1.
  if (next.maxSelect >= Math.max(1, next.minSelect)) return;
  throw new Refusal(
    400,
    'PRODUCT_MODIFIER_GROUP_INVALID_SELECT_RANGE',
    'El mínimo supera al máximo.',
  );
}

/**
 * Used for assigned groups and for override groups alike, so both have the same shape. For an
 * unknown group the name is undefined, which JSON leaves out.
 */
const groupContent = (state: State, modifierGroupId: string) => ({
  modifierGroupId,
  name: state.modifierGroups.get(modifierGroupId)?.name,
  options: optionsOf(state, modifierGroupId)
    .filter((option) => option.isActive)
    .map(({ tenantId, isActive, linkedVariantId, ...option }) => option),
});

/** Everything that the terminal needs to offer the product's options. */
function modifierBundle(state: State, productId: string) {
  // An assignment whose group is inactive or gone drops out here, and its mode and variant rules
  // drop out with it through assignmentIds.
  const assignments = assignmentsOf(state, productId).filter(
    ({ modifierGroupId }) => state.modifierGroups.get(modifierGroupId)?.isActive,
  );
  const assignmentIds = new Set(assignments.map(({ id }) => id));
  const isOurs = (rule: ModeRule | VariantRule) => assignmentIds.has(rule.productModifierGroupId);
  const variantRules = [...state.variantRules.values()].filter(isOurs);
  // The empty array makes flatMap skip rules without an override, and the Set keeps one entry
  // where several variants switch to the same group.
  const overrides = new Set(variantRules.flatMap((rule) => rule.modifierGroupIdOverride ?? []));
  const pools = [...state.creditPools.values()].filter((pool) => pool.productId === productId);
  return {
    groups: assignments.map(({ id, tenantId, productId: product, sortOrder, ...rules }) => ({
      ...rules,
      ...groupContent(state, rules.modifierGroupId),
      pmgId: id,
    })),
    overrideGroups: [...overrides].map((id) => groupContent(state, id)),
    modeRules: [...state.modeRules.values()].filter(isOurs).map(withoutTenant),
    variantRules: variantRules.map(withoutTenant),
    pools: pools.map(withoutTenant),
    poolVariantRules: [...state.poolVariantRules.values()]
      .filter((rule) => pools.some((pool) => pool.id === rule.creditPoolId))
      .map(withoutTenant),
  };
}

/** How each product offers the shared groups. */
export const productModifiers: Flow = (api, service) => {
  api.get('/products/:id/modifier-bundle', (c) => {
    // A product of another tenant becomes null, so found treats it just like an id that doesn't
    // exist.
    const product = service.state.products.get(c.req.param('id'));
    const own = product?.tenantId === c.get('caller').tenant.id ? product : null;
    return c.json(modifierBundle(service.state, found(own, 'el producto').id));
  });

  addChildren<ModifierAssignment>(api, service, {
    list: '/products/:parentId/modifier-groups',
    one: '/products/:parentId/modifier-groups/:id',
    what: 'el grupo del producto',
    rows: (state) => state.modifierAssignments,
    parents: (state) => state.products,
    of: 'productId',
    body: z.strictObject({
      modifierGroupId: z.string(),
      minSelect: count,
      maxSelect: count,
      required: z.boolean(),
      freeIncludedQuantity: count,
      allowMultiple: z.boolean(),
      ingredientMode: z.boolean(),
      displayMode: z.enum(['AUTO', 'ALWAYS_VISIBLE', 'HIDDEN_UNTIL_EXPAND', 'INFO_ONLY']),
      creditPoolId: z.string().nullable(),
      sortOrder: count.optional(),
    }),
    defaults: (sortOrder) => ({ sortOrder }),
    // The credits are looked up in the pool for each answer and not stored in the assignment, so a
    // changed pool shows up without touching its assignments. Without a pool they are null.
    view: ({ tenantId, ...assignment }) => ({
      ...assignment,
      creditPoolCredits:
        service.state.creditPools.get(assignment.creditPoolId ?? '')?.credits ?? null,
    }),
    isPaged: true,
    may: ['CATALOG_EDIT_PRODUCT', 'CATALOG_MODIFIERS_MANAGE'],
    check: checkAssignment,
  });

  addChildren<CreditPool>(api, service, {
    list: '/products/:parentId/credit-pools',
    one: '/credit-pools/:id',
    what: 'el cupo',
    rows: (state) => state.creditPools,
    parents: (state) => state.products,
    of: 'productId',
    body: z.strictObject({ name: z.string().min(1), credits: z.int().min(1) }),
    may: ['CATALOG_MODIFIERS_MANAGE'],
    // Assignments refer to the pool by id, so they must let go of it when it is removed. The loop
    // changes the stored rows in place.
    removed: ({ id }, state) => {
      for (const assignment of state.modifierAssignments.values()) {
        if (assignment.creditPoolId === id) assignment.creditPoolId = null;
      }
    },
  });

  addChildren<PoolVariantRule>(api, service, {
    list: '/credit-pools/:parentId/variant-rules',
    one: '/credit-pool-variant-rules/:id',
    what: 'la regla del cupo',
    rows: (state) => state.poolVariantRules,
    parents: (state) => state.creditPools,
    of: 'creditPoolId',
    oncePer: 'productVariantId',
    body: z.strictObject({ productVariantId: z.string(), credits: z.int().min(1) }),
    may: ['CATALOG_MODIFIERS_MANAGE'],
  });

  // The parent is the assignment, not the shared group, so the same group can have other rules on
  // another product.
  addChildren<ModeRule>(api, service, {
    list: '/product-modifier-groups/:parentId/mode-rules',
    one: '/product-modifier-group-mode-rules/:id',
    what: 'la regla del modo',
    rows: (state) => state.modeRules,
    parents: (state) => state.modifierAssignments,
    of: 'productModifierGroupId',
    oncePer: 'diningMode',
    body: z.strictObject({
      diningMode: z.enum(['DINE_IN', 'TAKEAWAY', 'DELIVERY']),
      ...ruleNumbers,
    }),
    may: ['CATALOG_MODIFIERS_MANAGE'],
  });

  // The modifierGroupIdOverride given here is what modifierBundle collects into overrideGroups.
  addChildren<VariantRule>(api, service, {
    list: '/product-modifier-groups/:parentId/variant-rules',
    one: '/product-variant-modifier-group-rules/:id',
    what: 'la regla de la presentación',
    rows: (state) => state.variantRules,
    parents: (state) => state.modifierAssignments,
    of: 'productModifierGroupId',
    oncePer: 'productVariantId',
    body: z.strictObject({
      productVariantId: z.string(),
      ...ruleNumbers,
      modifierGroupIdOverride: z.string().nullable(),
    }),
    may: ['CATALOG_MODIFIERS_MANAGE'],
  });
};
