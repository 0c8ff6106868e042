/*
 * Proposes a tax rate and a tax mode for a branch and stores them with the step. The form starts
 * from the rate in force, or from the usual percentage when there is none. Saving creates or
 * corrects the rate first and writes the mode to the branch settings after it, each only when it
 * differs.
 */
import { useState } from 'react';
import { useRecordForm } from '@/core/forms/useRecordForm';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { useBranchSettings, useUpdateBranchSettings } from '@/domain/branches/branchQueries';
import { rateInForce } from '@/domain/branches/tax-rates/rateInForce';
import type { TaxRate } from '@/domain/branches/tax-rates/taxRate';
import {
  useCreateTaxRate,
  useTaxRates,
  useUpdateTaxRate,
} from '@/domain/branches/tax-rates/taxRateQueries';
import { useStepWrites } from '../useStepWrites';
import { readPercentage, TAX_MODE_OPTIONS, validateTaxPercentage } from './taxStep';

const USUAL_PERCENTAGE = '19';

export type TaxStepState = ReturnType<typeof useBranchSetupTaxStep>;

export function useBranchSetupTaxStep(branchId: string) {
  const { data: rates } = useTaxRates();
  const { data: settings } = useBranchSettings(branchId);
  // The branch's own mode from the session, or else the general one. The form falls back on it
  // while the settings carry no taxMode.
  const modeInForce = useCurrentUserStore(
    ({ branchTaxModes, taxMode }) => branchTaxModes[branchId] ?? taxMode,
  );
  // The list may lack it for a while, and a second default rate would be created.
  const [created, setCreated] = useState<TaxRate>();
  const createRate = useCreateTaxRate();
  const updateRate = useUpdateTaxRate();
  const updateSettings = useUpdateBranchSettings();

  // The list wins as soon as it holds a rate in force; created only bridges the time until then.
  const rate = (rates && rateInForce(rates)) ?? created;
  // Number drops trailing zeros, so a stored "19.00" is shown as "19".
  const { fields, change, reset } = useRecordForm({
    percentage: rate ? String(Number(rate.percentage)) : USUAL_PERCENTAGE,
    mode: settings?.taxMode ?? modeInForce,
  });
  const percentageError = validateTaxPercentage(fields.percentage);
  const isValid = !percentageError;
  const hydrated = Boolean(rates && settings);

  const writes = useStepWrites(branchId);
  async function write() {
    const percentage = readPercentage(fields.percentage);
    // Compared as numbers: a stored "19.00" against a typed 19 sends nothing.
    if (!rate) {
      const input = { name: 'IVA', percentage, isDefault: true, isActive: true };
      setCreated(await createRate.mutateAsync(input));
    } else if (Number(rate.percentage) !== percentage) {
      const changed = await updateRate.mutateAsync({ id: rate.id, input: { percentage } });
      // A rate that came from created isn't refreshed by the list, so without this the form would
      // fall back to the old percentage after reset().
      if (rate === created) setCreated(changed);
    }
    // When the settings have no mode yet, undefined differs from the one shown, so the proposal is
    // stored even if nobody touched it.
    if (settings?.taxMode !== fields.mode) {
      await updateSettings.mutateAsync({ branchId, taxMode: fields.mode });
    }
    reset();
  }

  return {
    isLoading: !hydrated,
    hydrated,
    hasDefaultRate: rate !== undefined,
    percentage: fields.percentage,
    setPercentage: (percentage: string) => change({ percentage }),
    percentageError,
    mode: fields.mode,
    setMode: (mode: typeof fields.mode) => change({ mode }),
    modeOptions: TAX_MODE_OPTIONS,
    isValid,
    isSaving: writes.isSaving,
    // Before the list is read, a rate that exists would look missing and a second one would be
    // created.
    save: async () => isValid && hydrated && writes.send(write),
  };
}
