/*
 * Tests the link checks on plain values, and the queries, writes and link form through hooks in a
 * test shift. The hooks of one test share the shift's wrapper, and the shift is ended last. The
 * longest test is one chain: it creates a supplier, renames it, links it to flour, changes and
 * deletes the link, then deletes the supplier, so its steps can't be reordered.
 */
import { useMutation } from '@tanstack/react-query';
import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { itemId, supplierId } from '#demo/seed/inventory';
import { startTestShift } from '#tests/startTestShift';
import { useItemSupplierForm } from './links/useItemSupplierForm';
import {
  productSupplierWrites,
  useAllProductSupplierLinks,
  useAllProductSuppliers,
  useProductSuppliers,
} from './productSupplierQueries';
import { supplierLinkProblem } from './supplierLinkProblem';
import { supplierWrites, useAllSuppliers, useSuppliers } from './supplierQueries';
import type { ProductSupplierLink } from './types';

/**
 * Passes the checks as it stands, so a row below names only what it breaks. A cost of '0' is
 * accepted, unlike a pack size of '0'.
 */
const valid = {
  supplierId: 's1',
  purchaseUnit: 'caja',
  packSize: '12',
  costPerPurchaseUnit: '0',
  minOrderQty: '',
  orderMultiple: '',
  isPreferred: false,
};

// The row with both the supplier and the pack size empty expects the supplier's message: the first
// failing field wins.
test.each([
  [{}, null],
  [{ supplierId: '', packSize: '' }, 'Proveedor: Selecciona un proveedor'],
  [{ purchaseUnit: '' }, 'Unidad: Requerido'],
  [{ purchaseUnit: 'x'.repeat(31) }, 'Unidad: Máximo 30 caracteres'],
  [{ packSize: '' }, 'Trae: Requerido'],
  [{ packSize: '1,5' }, 'Trae: Debe ser > 0'],
  [{ packSize: '0' }, 'Trae: Debe ser > 0'],
  [{ costPerPurchaseUnit: '8000.5' }, null],
  [{ costPerPurchaseUnit: '-1' }, 'Costo: Debe ser ≥ 0'],
  [{ minOrderQty: 'dos' }, 'Mínimo: Número inválido'],
  [{ orderMultiple: '-1' }, 'Múltiplo: Debe ser ≥ 0'],
])('a link with %p is refused with %p', (changes, message) => {
  const problem = supplierLinkProblem({ ...valid, ...changes });
  // Without a problem the expression is null itself, which is what the passing rows expect.
  expect(problem && `${problem.field}: ${problem.title}`).toBe(message);
});

test("nobody's suppliers show under another item", async () => {
  const shift = await startTestShift();
  const { result, rerender } = renderHook(
    (inventoryItemId: string) => useProductSuppliers({ inventoryItemId }).data,
    { wrapper: shift.wrapper, initialProps: itemId('Harina') },
  );
  await waitFor(() => expect(result.current?.items).toHaveLength(1));
  // The empty id stops the reading. The next line checks without waiting, because flour's links
  // must not remain even for a moment as placeholder data.
  rerender('');
  expect(result.current).toBeUndefined();
  await shift.end();
});

test('suppliers and what they sell are read and written', async () => {
  const shift = await startTestShift();
  // Returns the `result` holder and not its value: `current` is replaced at each render, so it has
  // to be read anew after every write.
  const use = <Result>(hook: () => Result) => renderHook(hook, { wrapper: shift.wrapper }).result;
  const flour = itemId('Harina');
  // These reads stay mounted through the whole test, so the waits further down show whether the
  // writes reach them.
  const reader = use(() => ({
    nothing: [useProductSuppliers(), useAllProductSuppliers({ supplierId: '' })],
    found: useSuppliers({ search: 'mercado' }),
    all: useAllSuppliers(),
    ofFlour: useProductSuppliers({ inventoryItemId: flour }),
    links: useAllProductSupplierLinks(),
  }));
  await waitFor(() => expect(reader.current.ofFlour.data?.items).toHaveLength(1));
  // Three suppliers is the starting count, to which the end of the test returns.
  await waitFor(() => expect(reader.current.all.data?.total).toBe(3));
  // Idle means that no request was started: no filters and an empty supplier id both name no
  // owner.
  expect(reader.current.nothing.map(({ fetchStatus }) => fetchStatus)).toEqual(['idle', 'idle']);

  const writer = use(() => ({
    create: useMutation(supplierWrites.create),
    remove: useMutation(supplierWrites.remove),
  }));
  const { id } = await act(() => writer.current.create.mutateAsync({ name: 'Mercado Vega' }));
  const rename = use(() => useMutation(supplierWrites.change));
  const input = { name: 'Mercado Central', leadTimeDays: 1 };
  await act(() => rename.current.mutateAsync({ id, input }));
  // Watches the list filtered by 'mercado', so the rename has to reach a filtered list and not
  // just the full one.
  await waitFor(() => expect(reader.current.found.data?.items[0]?.name).toBe('Mercado Central'));

  const links = use(() => ({
    create: useMutation(productSupplierWrites.create),
    del: useMutation(productSupplierWrites.remove),
  }));
  const pack = { purchaseUnit: 'saco', packSize: '50', costPerPurchaseUnit: '41000' };
  const link = { ...pack, supplierId: id, inventoryItemId: flour, isPreferred: true };
  const created = await act(() => links.current.create.mutateAsync(link));
  const preferred = () =>
    reader.current.ofFlour.data?.items.filter(({ isPreferred }) => isPreferred);
  // The input held only the supplier's id, so the name shown has to be found from it, and it is
  // the one given by the rename.
  await waitFor(() => expect(preferred()).toMatchObject([{ supplierName: 'Mercado Central' }]));
  const change = use(() => useMutation(productSupplierWrites.change));
  // Leaves out the item and the supplier, which a link keeps for life.
  const half = { ...pack, packSize: '25', isPreferred: true };
  await act(() => change.current.mutateAsync({ id: created.id, input: half }));
  await waitFor(() => expect(preferred()).toMatchObject([{ packSize: '25' }]));
  await act(() => links.current.del.mutateAsync(created.id));
  // Flour is back to its first link, so the deletion took the new one alone.
  await waitFor(() =>
    expect(reader.current.ofFlour.data?.items).toMatchObject([
      { supplierId: supplierId('Distribuidora Los Andes') },
    ]),
  );
  // Comes after the link's deletion, so no link made here still points to this supplier.
  await act(() => writer.current.remove.mutateAsync(id));
  await waitFor(() => expect(reader.current.all.data?.total).toBe(3));
  await shift.end();
});

test('behind another page, what everybody sells is read again only at the return', async () => {
  const shift = await startTestShift();
  const { result, rerender } = renderHook(
    ({ isInView }: { isInView: boolean }) => ({
      links: useAllProductSupplierLinks(isInView).data?.items,
      change: useMutation(productSupplierWrites.change),
    }),
    { wrapper: shift.wrapper, initialProps: { isInView: true } },
  );
  await waitFor(() => expect(result.current.links).toBeDefined());
  const id = result.current.links?.[0]?.id ?? '';
  rerender({ isInView: false });
  // Drops the calls made so far, the first read among them, so that the next take holds only what
  // the change causes.
  shift.takeCalls();
  await act(() => result.current.change.mutateAsync({ id, input: { packSize: '7' } }));
  // The PATCH stands alone: with `isInView` false the query isn't subscribed, and the change
  // brings no new read of the list.
  expect(shift.takeCalls()).toEqual([`PATCH product-suppliers/${id}`]);
  rerender({ isInView: true });
  // Back in view, the list has to catch up with the size changed in the meantime.
  await waitFor(() => expect(result.current.links?.[0]).toMatchObject({ packSize: '7' }));
  await shift.end();
});

test('a changed link sends only its new terms, and an emptied minimum as none', async () => {
  const shift = await startTestShift();
  const flour = itemId('Harina');
  const links = renderHook(() => useProductSuppliers({ inventoryItemId: flour }).data?.items, {
    wrapper: shift.wrapper,
  }).result;
  await waitFor(() => expect(links.current).toHaveLength(1));
  // The minimum is set by hand so that the form starts with a stored quantity to take away. The
  // cast is needed because the spread element may be undefined to the compiler.
  const link = { ...links.current?.[0], minOrderQty: '2.000' } as ProductSupplierLink;
  const onClose = jest.fn();
  const form = renderHook(() => useItemSupplierForm(flour, link, onClose), {
    wrapper: shift.wrapper,
  }).result;
  act(() => form.current.change({ minOrderQty: '', isPreferred: !link.isPreferred }));
  // In an `act` of its own, so that `form.current` is already the render that holds the changes.
  act(() => form.current.submit());
  // `onClose` is called once the save is through, so the request can be looked up after this.
  await waitFor(() => expect(onClose).toHaveBeenCalled());
  const sent = shift.demo.switches.received.find(({ method }) => method === 'PATCH');
  // An exact match: an unchanged term, the item or the supplier in the body would fail it. The
  // emptied '2.000' arrives as '0'.
  expect(sent?.body).toEqual({ minOrderQty: '0', isPreferred: !link.isPreferred });
  await shift.end();
});
