import type { DiningMode } from '@/domain/orders/labels/diningModeLabels';
import type { ServerAmount } from '@/domain/orders/types';

export type ModifierGroupInput = {
  name: string;
  description?: string | null;
  /** On kitchen tickets: 1 beside the product, more on a line of its own. */
  ticketPriority?: number;
  isActive?: boolean;
};

/** A list of options that all products of the business can share. */
export type ModifierGroup = Required<ModifierGroupInput> & { id: string };

export type ModifierOptionInput = {
  name: string;
  description?: string | null;
  /** What tickets print in place of the name. */
  label?: string | null;
  /** For one unit. It may be negative. */
  priceDelta: ServerAmount;
  /** Chosen already when the product is configured. */
  isDefault?: boolean;
  isActive?: boolean;
  /** The variant whose stock it takes. */
  linkedVariantId?: string | null;
};

export type ModifierOption = Omit<Required<ModifierOptionInput>, 'linkedVariantId'> & {
  id: string;
  modifierGroupId: string;
  sortOrder: number;
  linkedVariantId?: string | null;
};

export type ModifierOptionRecipeInput = {
  inventoryItemId: string;
  /** For one option sold, in the item's own unit. */
  quantityRequired: number;
};

/** One ingredient that an option consumes. */
export type ModifierOptionRecipe = {
  id: string;
  inventoryItemId: string;
  quantityRequired: ServerAmount;
};

/** "INFO_ONLY" groups can't be chosen from. */
type DisplayMode = 'AUTO' | 'ALWAYS_VISIBLE' | 'HIDDEN_UNTIL_EXPAND' | 'INFO_ONLY';

/** How one product offers a group. */
export type AssignmentRules = {
  /** The fewest units, once any is chosen. */
  minSelect: number;
  maxSelect: number;
  required: boolean;
  /** Units without a charge, unless the group draws on a pool. */
  freeIncludedQuantity: number;
  /** An option may be taken several times. */
  allowMultiple: boolean;
  /** Its options are ingredients to leave out, which costs nothing. */
  ingredientMode: boolean;
  displayMode: DisplayMode;
  creditPoolId: string | null;
};

export type AssignmentInput = AssignmentRules & { modifierGroupId: string };

/** A group assigned to a product. */
export type ProductModifierGroup = AssignmentInput & {
  id: string;
  creditPoolCredits?: number | null;
  /** Its place among the questions at the terminal. */
  sortOrder: number;
};

export type CreditPoolInput = { name: string; credits: number };

/** Free units that several groups of one product share. */
export type CreditPool = CreditPoolInput & { id: string };

export type PoolVariantRuleInput = { productVariantId: string; credits: number };

export type PoolVariantRule = PoolVariantRuleInput & { id: string; creditPoolId: string };

/** Numbers of an assignment in certain sales. Null leaves its own in force, 0 replaces it. */
export type RuleNumbers = {
  minSelect: number | null;
  maxSelect: number | null;
  freeIncludedQuantity: number | null;
};

export type ModeRuleInput = RuleNumbers & { diningMode: DiningMode };

export type ModeRule = ModeRuleInput & { id: string; productModifierGroupId: string };

export type VariantRuleInput = RuleNumbers & {
  productVariantId: string;
  /** The group whose options take the place of the assigned one's. */
  modifierGroupIdOverride: string | null;
};

export type VariantRule = VariantRuleInput & { id: string; productModifierGroupId: string };

/** All of them are active. */
export type ModifierBundleOption = Pick<
  ModifierOption,
  | 'id'
  | 'modifierGroupId'
  | 'name'
  | 'description'
  | 'label'
  | 'priceDelta'
  | 'sortOrder'
  | 'isDefault'
>;

type ModifierOverrideGroup = {
  modifierGroupId: string;
  name: string;
  options: ModifierBundleOption[];
};

type ModifierBundleGroup = AssignmentRules & ModifierOverrideGroup & { pmgId: string };

/** Everything that the terminal needs to offer one product's options, in one answer. */
export type ModifierBundle = {
  /** In the order in which the terminal asks for them. */
  groups: ModifierBundleGroup[];
  /** Those that a variant rule may put in another one's place. */
  overrideGroups: ModifierOverrideGroup[];
  modeRules: ModeRule[];
  variantRules: VariantRule[];
  pools: CreditPool[];
  poolVariantRules: PoolVariantRule[];
};
