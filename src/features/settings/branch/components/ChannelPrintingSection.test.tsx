/*
 * Checks that the notice about printers goes by the printers that exist, not just by the id that
 * the branch keeps. The kitchen printer is assigned in the demo's state before rendering, then
 * deleted through the API.
 */
import '@/core/device/writeBehindStorage';
import { act, render, screen, waitFor } from '@testing-library/react-native';
import { BRANCHES } from '#demo/seed/businesses';
import { printerId } from '#demo/seed/printers';
import { startTestShift } from '#tests/startTestShift';
import { apiClient } from '@/core/api/apiClient';
import { queryClient } from '@/core/cache/queryClient';
import { useBranchSettingsForm } from '../useBranchSettingsForm';
import { ChannelPrintingSection } from './ChannelPrintingSection';

const Section = () => <ChannelPrintingSection form={useBranchSettingsForm()} />;

it('a printer that was deleted prints no tickets, though the branch still names it', async () => {
  const shift = await startTestShift();
  const id = printerId('Cocina');
  Object.assign(shift.demo.state.branches.get(BRANCHES.center)?.settings ?? {}, {
    defaultKitchenPrinterId: id,
  });
  render(<Section />, { wrapper: shift.wrapper });
  // Waits for all queries to rest, since before the printers are read any chosen id counts as
  // present.
  const isSaid = async (title: string) => {
    await waitFor(() => expect(queryClient.isFetching()).toBe(0));
    expect(screen.getByText(title)).toBeVisible();
  };
  await isSaid('Verifica la estación de impresión');
  await apiClient.delete(`printers/${id}`);
  // The direct delete does not touch the query cache, so the list is read again by hand.
  await act(() => queryClient.refetchQueries());
  await isSaid('Falta asignar una impresora');
  await shift.end();
});
