/*
 * Runs the form hook against the demo state to check that the only active branch can't be switched
 * off, and that closing it with isOpen is accepted and reaches the stored record.
 */
import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { found } from '#demo/engine/refusal';
import { BRANCHES } from '#demo/seed/businesses';
import { startTestShift } from '#tests/startTestShift';
import { useBranches } from '@/domain/branches/branchQueries';
import type { Branch } from '@/domain/branches/types';
import { useBranchForm } from './useBranchForm';

test('the last active branch stays active, and closes with "Abierta" instead', async () => {
  const shift = await startTestShift();
  const { branches } = shift.demo.state;
  const center = found(branches.get(BRANCHES.center), 'the branch');
  // Leaves center as the only active branch, the case that the refusal is about.
  found(branches.get(BRANCHES.beach), 'the other branch').isActive = false;
  const onClose = jest.fn();
  // The form starts from a copy, while center remains the stored record that the last check reads.
  const listed = structuredClone(center) as unknown as Branch;
  const form = renderHook(() => ({ list: useBranches().data, ...useBranchForm(listed, onClose) }), {
    wrapper: shift.wrapper,
  }).result;
  // Two separate acts: form.current is read again for submit, after the change has been rendered.
  const save = (changes: Partial<Pick<Branch, 'isActive' | 'isOpen'>>) => {
    act(() => form.current.change(changes));
    act(() => form.current.submit());
  };
  // The list must be there before the first save, since the refusal is expected at once, without
  // waiting.
  await waitFor(() => expect(form.current.list).toBeDefined());

  save({ isActive: false });
  expect(form.current.failure?.title).toMatch(/^Es la única sucursal activa/);
  save({ isActive: true, isOpen: false });
  // Exactly one call also shows that the refused save didn't close the form.
  await waitFor(() => expect(onClose).toHaveBeenCalledTimes(1));
  expect(center).toMatchObject({ isActive: true, isOpen: false });
  await shift.end();
});
