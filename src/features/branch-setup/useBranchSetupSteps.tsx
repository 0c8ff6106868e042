/*
 * Runs the hooks of the steps side by side and brings their results into one shape that the wizard
 * can show, block and save. Steps with an ordinary form go through form(). Payments and hours are
 * put together by hand: the first has no save, and the second gets its state from the editor of
 * the opening hours.
 */
import type { ReactNode } from 'react';
import { useOpeningHoursEditorState } from '@/domain/branches/opening-hours/useOpeningHoursEditorState';
import type { BranchSetupStepKey } from '@/domain/branches/setup/branchSetupSteps';
import { HoursStep } from './steps/HoursStep';
import { IdentityStep } from './steps/IdentityStep';
import { LocalStep } from './steps/LocalStep';
import { OnlineStep } from './steps/OnlineStep';
import { PaymentsStep } from './steps/PaymentsStep';
import { ServiceStep } from './steps/ServiceStep';
import { TaxStep } from './steps/TaxStep';
import { useBranchSetupIdentityStep } from './steps/useBranchSetupIdentityStep';
import { useBranchSetupLocalStep } from './steps/useBranchSetupLocalStep';
import { useBranchSetupOnlineStep } from './steps/useBranchSetupOnlineStep';
import { useBranchSetupPaymentsStep } from './steps/useBranchSetupPaymentsStep';
import { useBranchSetupServiceStep } from './steps/useBranchSetupServiceStep';
import { useBranchSetupTaxStep } from './steps/useBranchSetupTaxStep';
import { useRefreshBranchSetup } from './useRefreshBranchSetup';

/**
 * Only body is certain. A step without save, such as payments, has nothing left to hand in when
 * somebody moves on.
 */
export type SetupStep = {
  body: ReactNode;
  /** Answers whether the set-up may go on. */
  save?: () => Promise<boolean>;
  /** What it shows isn't read yet. */
  isLoading?: boolean;
  /**
   * True while something is unread or the input is invalid, and for payments also while a switch
   * is being written.
   */
  isBlocked?: boolean;
  isSaving?: boolean;
};

/**
 * The steps with something to fill in. All of them live as long as the wizard: what was typed and not
 * saved is still there when somebody comes back to it.
 */
export function useBranchSetupSteps(
  branchId: string,
): Record<Exclude<BranchSetupStepKey, 'printer' | 'done'>, SetupStep> {
  // React needs these hooks called in the same order on each render, so none of them may move
  // behind a condition on the step being shown.
  const local = useBranchSetupLocalStep(branchId);
  const identity = useBranchSetupIdentityStep(branchId);
  const tax = useBranchSetupTaxStep(branchId);
  const payments = useBranchSetupPaymentsStep(branchId);
  const service = useBranchSetupServiceStep(branchId);
  const online = useBranchSetupOnlineStep(branchId);
  const hours = useOpeningHoursEditorState(branchId);
  const refreshStatus = useRefreshBranchSetup(branchId);

  // useStepWrites refreshes the status for the steps that write through it; the hours do it here,
  // only after a save that worked, and without waiting for the answer.
  async function saveHours() {
    const isSaved = await hours.handleSave();
    if (isSaved) void refreshStatus();
    return isSaved;
  }

  return {
    local: form(local, <LocalStep step={local} />),
    identity: form(identity, <IdentityStep step={identity} />),
    tax: form(tax, <TaxStep step={tax} />),
    payments: {
      body: <PaymentsStep step={payments} branchId={branchId} />,
      isBlocked: payments.isLoading || payments.isSaving,
    },
    service: form(service, <ServiceStep step={service} />),
    online: form(online, <OnlineStep step={online} branchId={branchId} />),
    hours: {
      body: <HoursStep state={hours} />,
      save: saveHours,
      isLoading: !hours.hydrated,
      isBlocked: !hours.hydrated,
      isSaving: hours.isSaving,
    },
  };
}

/**
 * What a step hook must return to pass through form(). Tax brings isValid; service and online
 * leave it out and count as valid.
 */
type FormState = {
  save: () => Promise<boolean>;
  isLoading: boolean;
  isValid?: boolean;
  isSaving: boolean;
};

/**
 * A tax step that is loaded but has a bad percentage gives isLoading false and isValid false, so
 * isBlocked is true. Saving doesn't block by itself here: it is passed on as its own flag.
 */
const form = (
  { save, isLoading, isValid = true, isSaving }: FormState,
  body: ReactNode,
): SetupStep => ({ body, save, isLoading, isBlocked: isLoading || !isValid, isSaving });
