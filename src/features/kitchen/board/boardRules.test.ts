/*
 * Checks the small rules of the board as plain functions, without rendering: which lines a bulk
 * press changes, how options and amounts read, which ingredients count as scarce, and what an
 * empty board says. Most expectations are exact texts, so a changed space or word breaks them.
 */
import type { VariantAvailability } from '@/domain/catalog/availability/variantAvailability';
import type { KdsItemStatus } from '@/domain/kitchen/screens/types';
import { amountText, optionTexts } from './components/lineTexts';
import { groupLowStock } from './low-stock/groupLowStock';
import { kdsBoardEmptyMessage } from './station/kdsBoardEmptyMessage';
import { resolveOrderBulkActions } from './status/orderBulkActions';

/**
 * The index becomes the id, so "02" in the table means the first and the third line.
 */
const lines = (statuses: KdsItemStatus[]) =>
  statuses.map((kdsStatus, index) => ({ id: String(index), kdsStatus, quantity: 1 }));

// A lone line gets no bulk press. Recalled lines can be started again, and finishing takes every
// line that is not ready: of pending, in progress, pending, it starts 0 and 2 but finishes 0, 1
// and 2.
it.each<[KdsItemStatus[], string | undefined, string | undefined]>([
  [['PENDING'], undefined, undefined],
  [['PENDING', 'PENDING'], '01', '01'],
  [['PENDING', 'IN_PROGRESS', 'PENDING'], '02', '012'],
  [['PENDING', 'READY', 'RECALLED'], '02', '02'],
  [['IN_PROGRESS', 'IN_PROGRESS', 'READY'], undefined, '01'],
])('of %j one press starts %s and finishes %s', (statuses, started, finished) => {
  const { start, finish } = resolveOrderBulkActions(lines(statuses), true);
  // A null action turns into undefined through the optional chaining, which is why the table says
  // undefined where the last expectation says null.
  expect(start?.map(({ id }) => id).join('')).toBe(started);
  expect(finish?.map(({ id }) => id).join('')).toBe(finished);
  expect(resolveOrderBulkActions(lines(statuses), false)).toEqual({ start: null, finish: null });
});

it('what a dish comes without is told apart, and never breaks right after "Sin"', () => {
  const options = [
    { quantity: 1, optionNameSnapshot: 'Sin queso derretido' },
    { quantity: 2, optionNameSnapshot: 'Salsa de la casa' },
    { quantity: 1, optionNameSnapshot: 'Tomate', isRemoval: true },
    { quantity: 1, optionNameSnapshot: 'sin sal', isRemoval: true },
    { quantity: 1, optionNameSnapshot: 'Sinfonía' },
  ];
  // "Sin" counts only as a whole word, so "Sinfonía" stays a chosen option, and "sin sal" does not
  // get a second "Sin" although it is marked as a removal.
  expect(optionTexts({ options })).toEqual({
    leftOut: ['Sin\u00a0queso derretido', 'Sin\u00a0Tomate', 'sin\u00a0sal'],
    chosen: '2×\u00a0Salsa de la casa\u00a0· Sinfonía',
  });
});

it('the cook reads how much of a dish is wanted, also where it is weighed', () => {
  const weighed = { quantity: 1, measureQuantity: '1.500', measureUnit: 'kg' };
  expect([{ quantity: 2 }, weighed, { ...weighed, quantity: 3 }].map(amountText)).toEqual([
    '2×',
    '1,5\u00a0kg',
    '3× 1,5\u00a0kg',
  ]);
});

it('of each scarce ingredient the smallest rest counts, the scarcest first', () => {
  const row = (name: string, remaining: number | null) =>
    ({ limitingItemId: name, limitingItemName: name, remaining }) as VariantAvailability;
  const rows = [
    row('Zapallo', 4),
    row('Palta', 6),
    row('Harina', null),
    row('Zapallo', 2),
    row('Ñoquis', 2),
    row('Machas', -50),
    row('Ají', 5),
  ];
  const entries = groupLowStock(rows).map(({ name, remaining }) => `${name} ${remaining}`);
  // Zapallo has rests of 4 and 2 and shows 2. Machas goes from -50 up to 0, Palta with 6 is too
  // plentiful, and Harina has no known rest. Ñoquis and Zapallo tie at 2 and go by name.
  expect(entries).toEqual(['Machas 0', 'Ñoquis 2', 'Zapallo 2', 'Ají 5']);
});

it.each([
  [{ permissionDenied: true }, 'No tenés permiso', false],
  [{ hasScreensElsewhere: true, totalScreens: 1 }, 'El negocio tiene una pantalla,', false],
  [{ hasScreensElsewhere: true, totalScreens: 3 }, 'El negocio tiene 3 pantallas,', false],
  [{}, 'Todavía no hay pantallas KDS. Creá una', true],
  [{ canConfigure: false }, 'Todavía no hay pantallas KDS. Pedile a un encargado', false],
])('%j explains the empty board', (difference, start, showConfigAction) => {
  // Each row names only what differs from a branch without screens whose user may configure them.
  const emptiness = {
    permissionDenied: false,
    hasScreensElsewhere: false,
    totalScreens: 0,
    canConfigure: true,
    ...difference,
  };
  expect(kdsBoardEmptyMessage(emptiness)).toEqual({
    label: expect.stringContaining(start),
    showConfigAction,
  });
});
