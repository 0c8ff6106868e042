/*
 * Checks which action buildOrderActions makes the main one, and which it leaves in the groups, for
 * a table of situations an order can be in. Each row states the facts that differ from an order
 * with nothing on offer, then the expected main action and the expected groups by id. Since the
 * main action is taken out of its group, a row also shows where the displaced actions end up.
 */
import { buildOrderActions, type OrderActionFacts } from './buildOrderActions';

/**
 * The required facts, all false. The optional ones stay undefined, which matters for `movable`:
 * undefined falls back to `addable`, while false would forbid the move.
 */
const NOTHING: OrderActionFacts = {
  chargeable: false,
  hasLiveSplits: false,
  hasTable: false,
  addable: false,
  canCreateOrder: false,
  canAdvanceState: false,
  hasNextAdvance: false,
  canDoComplete: false,
  canReprint: false,
  canPrintKitchen: false,
  hasNetworkPrinters: false,
  refundable: false,
  cancellable: false,
  voidable: false,
  deliveryPending: false,
  canAssignCourier: false,
  assignmentActive: false,
  isInPool: false,
};

/**
 * Enough for 'advance', 'add-items' and 'rename' to be on offer.
 */
const OPEN = { addable: true, canCreateOrder: true, canAdvanceState: true, hasNextAdvance: true };
/**
 * Adds 'charge' and 'split', and, as no courier is assigned, 'delivery-publish' and
 * 'delivery-assign'.
 */
const TO_DELIVER = { ...OPEN, chargeable: true, deliveryPending: true, canAssignCourier: true };

// In the first delivery row both publishing and charging are on offer; publishing comes first in
// the main actions, so 'charge' moves to the top of "orden" and 'delivery-assign' stays alone in
// "reparto". With hasNoCouriers publishing drops out, and 'charge' becomes the main one. An
// undefined main action can mean two things: nothing suitable is on offer, or, as in the row with
// mayBeChargeable, charging is still awaited and 'advance' must not take its place.
test.each<[string, Partial<OrderActionFacts>, string | undefined, Record<string, string[]>]>([
  ['nothing on offer', {}, undefined, {}],
  [
    'a delivery without a courier',
    TO_DELIVER,
    'delivery-publish',
    {
      reparto: ['delivery-assign'],
      orden: ['charge', 'advance', 'split', 'add-items', 'rename'],
    },
  ],
  [
    'a delivery of a business without couriers',
    { ...TO_DELIVER, hasNoCouriers: true },
    'charge',
    { reparto: ['delivery-assign'], orden: ['advance', 'split', 'add-items', 'rename'] },
  ],
  [
    'a delivery in the pool',
    { ...TO_DELIVER, assignmentActive: true, isInPool: true },
    'charge',
    { reparto: ['delivery-unpublish'], orden: ['advance', 'split', 'add-items', 'rename'] },
  ],
  [
    'a delivery that a courier has',
    { ...TO_DELIVER, assignmentActive: true },
    'charge',
    { orden: ['advance', 'split', 'add-items', 'rename'] },
  ],
  [
    'a delivery that was made, and that nobody has paid',
    { ...TO_DELIVER, wasDelivered: true },
    'charge',
    {
      reparto: ['delivery-publish', 'delivery-assign'],
      orden: ['advance', 'split', 'add-items', 'rename'],
    },
  ],
  [
    'an account whose money is left to others',
    { ...OPEN, chargeable: true, isChargedByOthers: true },
    'advance',
    { orden: ['split', 'add-items', 'rename'] },
  ],
  [
    'an order that was handed over, for who takes no money',
    { canCreateOrder: true, chargeable: true, isChargedByOthers: true, isServed: true },
    'add-items',
    { orden: ['split'] },
  ],
  [
    'an order that was handed over, for who does',
    { canCreateOrder: true, chargeable: true, isServed: true },
    'charge',
    { orden: ['split', 'add-items'] },
  ],
  [
    'a divided bill',
    { ...OPEN, hasLiveSplits: true, owesParts: true, hasTable: true },
    'split',
    { orden: ['advance', 'rename', 'move'] },
  ],
  [
    'a divided bill that is paid',
    { ...OPEN, hasLiveSplits: true, hasTable: true },
    'advance',
    { orden: ['split', 'rename', 'move'] },
  ],
  [
    'paid, with nobody at work on it',
    { ...OPEN, canDoComplete: true, refundable: true },
    'complete',
    { orden: ['advance', 'add-items', 'rename'], riesgo: ['refund'] },
  ],
  [
    'paid while it is cooked',
    { ...OPEN, isUnderWay: true, canDoComplete: true, refundable: true },
    'advance',
    { orden: ['complete', 'add-items', 'rename'], riesgo: ['refund'] },
  ],
  [
    'guests who have just sat down',
    {
      ...OPEN,
      isEmpty: true,
      canDoComplete: true,
      canPrintKitchen: true,
      cancellable: true,
      hasTable: true,
    },
    'add-items',
    { orden: ['rename', 'move'], riesgo: ['cancel'] },
  ],
  [
    'served at a table, where nothing can be added any more',
    { chargeable: true, canCreateOrder: true, hasTable: true, movable: true, voidable: true },
    'charge',
    { orden: ['split', 'move'], riesgo: ['void'] },
  ],
  [
    'owed, while it is read whether it was divided: no other step takes the place of charging',
    { ...OPEN, mayBeChargeable: true },
    undefined,
    { orden: ['advance', 'add-items', 'rename'] },
  ],
  [
    'printers in the network, without the right to print again',
    { hasNetworkPrinters: true, canPrintKitchen: true },
    undefined,
    { imprimir: ['print-kitchen'] },
  ],
])('%s', (_case, facts, primary, groups) => {
  // The row's facts are spread last, so they win over the defaults.
  const layout = buildOrderActions({ ...NOTHING, ...facts });
  expect(layout.primary).toBe(primary);
  // Empty groups are dropped from the layout, so a group missing from a row must be absent. The
  // order of the groups isn't compared, but that of the actions within each is.
  expect(Object.fromEntries(layout.groups.map(({ id, actions }) => [id, actions]))).toEqual(groups);
});
