export type OrderActionId =
  | 'charge'
  | 'complete'
  | 'advance'
  | 'split'
  | 'add-items'
  | 'rename'
  | 'move'
  | 'print-bill'
  | 'print-receipt'
  | 'print-kitchen'
  | 'print-network'
  | 'delivery-publish'
  | 'delivery-assign'
  | 'delivery-unpublish'
  | 'refund'
  | 'cancel'
  | 'void';

/** What is known of an order, of who looks at it and of the branch's printers. */
export type OrderActionFacts = {
  /** Its guests have sat down, but nobody has ordered yet. */
  isEmpty?: boolean;
  /** It has to be sent to the kitchen, is being cooked, or has to be taken to its customer. */
  isUnderWay?: boolean;
  chargeable: boolean;
  /** The branch leaves its money to somebody else. */
  isChargedByOthers?: boolean;
  /** It isn't known yet whether it is charged as a whole or in parts. */
  mayBeChargeable?: boolean;
  hasLiveSplits: boolean;
  /** It was divided, and not all of it is paid. */
  owesParts?: boolean;
  hasTable: boolean;
  /** `addable` stands in for it. */
  movable?: boolean;
  addable: boolean;
  /** It was handed over, and its guests still sit at their table. */
  isServed?: boolean;
  canCreateOrder: boolean;
  canAdvanceState: boolean;
  hasNextAdvance: boolean;
  canDoComplete: boolean;
  canReprint: boolean;
  canPrintKitchen: boolean;
  hasNetworkPrinters: boolean;
  refundable: boolean;
  cancellable: boolean;
  voidable: boolean;
  deliveryPending: boolean;
  canAssignCourier: boolean;
  /** Whoever takes it to its customer does that without the app. */
  hasNoCouriers?: boolean;
  /** A courier has it, or may take it from the pool. */
  assignmentActive: boolean;
  isInPool: boolean;
  /** A courier has made the trip, and is paid for it. */
  wasDelivered?: boolean;
  /** It is being read whether a courier has it, or could have it. */
  isTripAwaited?: boolean;
  /** Nobody can tell whether a courier has it. */
  isTripUnknown?: boolean;
};

export type OrderActionGroup = { id: string; label: string; actions: OrderActionId[] };

export type OrderActionLayout = {
  primary?: OrderActionId;
  /** What the main action will be, as far as anybody can tell yet: nothing else may stand in its place until then. */
  awaited?: OrderActionId;
  groups: OrderActionGroup[];
};

type Rule = (facts: OrderActionFacts) => boolean;

const isPublishable: Rule = (is) =>
  is.deliveryPending && is.canAssignCourier && !is.assignmentActive;

const OFFERED_WHEN: Readonly<Record<OrderActionId, Rule>> = {
  charge: (is) => is.chargeable && !is.isChargedByOthers,
  complete: (is) => is.canDoComplete && !is.isEmpty,
  advance: (is) => is.canAdvanceState && is.hasNextAdvance && !is.isEmpty,
  split: (is) => (is.chargeable || is.hasLiveSplits) && is.canCreateOrder,
  'add-items': (is) => is.canCreateOrder && (is.isServed || (is.addable && !is.hasLiveSplits)),
  rename: (is) => is.addable && is.canCreateOrder,
  move: (is) => is.hasTable && (is.movable ?? is.addable) && is.canCreateOrder,
  'print-bill': (is) => is.addable && is.canReprint,
  'print-receipt': (is) => is.canReprint,
  'print-kitchen': (is) => is.canPrintKitchen && !is.isEmpty,
  'print-network': (is) => is.hasNetworkPrinters && is.canReprint,
  'delivery-publish': (is) => isPublishable(is) && !is.hasNoCouriers,
  'delivery-assign': isPublishable,
  'delivery-unpublish': (is) => is.deliveryPending && is.canAssignCourier && is.isInPool,
  refund: (is) => is.refundable,
  cancel: (is) => is.cancellable,
  void: (is) => is.voidable,
};

/** The first one on offer is the main action. */
const MAIN_ACTIONS: readonly OrderActionId[] = [
  'delivery-publish',
  'charge',
  'complete',
  'advance',
];

/** Completing it would take its dishes from the cook, or its delivery from the courier. */
const MAIN_ACTIONS_UNDER_WAY: readonly OrderActionId[] = [
  'delivery-publish',
  'charge',
  'advance',
  'complete',
];

/** The account itself can't be charged then. */
const MAIN_ACTIONS_OF_DIVIDED: readonly OrderActionId[] = ['delivery-publish', 'split', 'advance'];

/** Who takes no money there still sells them a dessert. */
const MAIN_ACTIONS_OF_SERVED: readonly OrderActionId[] = [...MAIN_ACTIONS, 'add-items'];

const MAIN_ACTIONS_OF_EMPTY: readonly OrderActionId[] = ['add-items'];

const GROUPS: readonly OrderActionGroup[] = [
  {
    id: 'reparto',
    label: 'Reparto',
    actions: ['delivery-publish', 'delivery-assign', 'delivery-unpublish'],
  },
  {
    id: 'orden',
    label: 'La orden',
    actions: ['charge', 'complete', 'advance', 'split', 'add-items', 'rename', 'move'],
  },
  {
    id: 'imprimir',
    label: 'Imprimir',
    actions: ['print-bill', 'print-receipt', 'print-kitchen', 'print-network'],
  },
  { id: 'riesgo', label: 'Acciones delicadas', actions: ['refund', 'cancel', 'void'] },
];

export function buildOrderActions(facts: OrderActionFacts): OrderActionLayout {
  const isOffered = (action: OrderActionId) => OFFERED_WHEN[action](facts);
  const mayCharge = facts.mayBeChargeable && !facts.isChargedByOthers;
  const main = mainActionsOf(facts).find(
    (action) =>
      (isOffered(action) || (action === 'charge' && mayCharge)) &&
      // Only where the trip was ticked off by mistake does anybody make it again.
      !(action === 'delivery-publish' && (facts.wasDelivered || facts.isTripUnknown)),
  );
  const isAwaited =
    (main === 'charge' && !facts.chargeable) ||
    (main === 'delivery-publish' && facts.isTripAwaited === true);
  const primary = isAwaited ? undefined : main;
  return {
    primary,
    awaited: isAwaited ? main : undefined,
    groups: keepActions(GROUPS, (action) => action !== primary && isOffered(action)),
  };
}

function mainActionsOf({ isEmpty, isUnderWay, isServed, owesParts }: OrderActionFacts) {
  if (isEmpty) return MAIN_ACTIONS_OF_EMPTY;
  if (owesParts) return MAIN_ACTIONS_OF_DIVIDED;
  if (isServed) return MAIN_ACTIONS_OF_SERVED;
  return isUnderWay ? MAIN_ACTIONS_UNDER_WAY : MAIN_ACTIONS;
}

/** Groups that are left without actions go, too. */
export const keepActions = (
  groups: readonly OrderActionGroup[],
  isKept: (action: OrderActionId) => boolean,
): OrderActionGroup[] =>
  groups
    .map((group) => ({ ...group, actions: group.actions.filter(isKept) }))
    .filter(({ actions }) => actions.length > 0);
