import { router, useNavigation } from 'expo-router';
import { type ReactNode, useEffect, useState } from 'react';
import { changeBranch } from '@/core/session/changeBranch';
import {
  useCurrentBranchId,
  useCurrentUser,
  useCurrentUserStore,
} from '@/core/session/currentUserStore';
import { closeSetup, keepSetupOpen } from '@/domain/branches/setup/openSetup';
import { usePrinters } from '@/printing/server-printers/printerQueries';
import { pageColumn } from '@/shell/pages/pageLayout';
import { FormSkeleton, Screen, ScreenHeader, StateView } from '@/ui';
import { ThermalPrintersSheet } from '../printers/bluetooth/ThermalPrintersSheet';
import { CloseButton } from './CloseButton';
import { DoneStep } from './steps/DoneStep';
import { PrinterStep } from './steps/PrinterStep';
import { type SetupStep, useBranchSetupSteps } from './useBranchSetupSteps';
import { useBranchSetupWizard } from './useBranchSetupWizard';
import { useFailedReads } from './useFailedReads';
import { WizardFrame } from './WizardFrame';

type BranchSetupPageProps = {
  branchId: string;
  initialStep?: string;
  /** The branch becomes the active one at the end, even where another one is. */
  isFirst: boolean;
};

function leave() {
  closeSetup();
  router.replace('/(app)');
}

/** Leads through what a branch needs before its first sale. */
export function BranchSetupPage({ branchId, initialStep, isFirst }: BranchSetupPageProps) {
  const navigation = useNavigation();
  const wizard = useBranchSetupWizard(branchId, initialStep);
  const steps = useBranchSetupSteps(branchId);
  const readAgain = useFailedReads(branchId);
  const [isPairing, setPairing] = useState(false);
  const isActive = useCurrentBranchId() === branchId;
  const printers = usePrinters(isActive);
  useReopening(branchId, isFirst && !wizard.isLast);

  if (wizard.isLoading) {
    return (
      <Waiting>
        <FormSkeleton />
      </Waiting>
    );
  }
  if (wizard.isError) {
    return (
      <Waiting>
        <StateView
          error
          errorLabel="No pudimos cargar el estado de la sucursal."
          onRetry={() => void wizard.refetch()}
        />
      </Waiting>
    );
  }

  async function finish() {
    // Whoever has closed the set-up meanwhile may be selling in another branch.
    if (!(await wizard.finish()) || !navigation.isFocused()) return;
    if (isFirst || !useCurrentUserStore.getState().activeBranchId) void changeBranch(branchId);
    leave();
  }

  const { stepKey, isLast } = wizard;
  const step: SetupStep = {
    ...steps,
    printer: {
      body: (
        <PrinterStep
          // The server lists those of the active branch.
          branchPrinters={(isActive && printers.data) || []}
          isLoading={printers.isLoading}
          onOpenPrinters={() => setPairing(true)}
        />
      ),
    },
    done: { body: <DoneStep wizard={wizard} />, isSaving: wizard.isFinishing },
  }[stepKey];

  async function goOn() {
    if (isLast) await finish();
    else if (!step.save || (await step.save())) wizard.goNext();
  }

  return (
    <>
      <WizardFrame
        wizard={wizard}
        onNext={() => void goOn()}
        nextDisabled={step.isBlocked}
        submitting={step.isSaving}
        onSkip={wizard.step.essential || isLast ? undefined : wizard.goNext}
        onClose={leave}
      >
        {readAgain && step.isLoading ? (
          <StateView error errorLabel="No se pudo cargar este paso." onRetry={readAgain} />
        ) : (
          step.body
        )}
      </WizardFrame>
      {isPairing ? (
        <ThermalPrintersSheet
          onClose={() => {
            setPairing(false);
            void wizard.refreshStatus();
          }}
        />
      ) : null}
    </>
  );
}

/** Whoever closes the app in the middle finds the set-up again, and not an app without anything to sell. */
function useReopening(branchId: string, isUnderWay: boolean) {
  const userId = useCurrentUser()?.id;
  useEffect(() => {
    if (isUnderWay && userId) keepSetupOpen(branchId, userId);
    else closeSetup();
  }, [branchId, userId, isUnderWay]);
}

/** Can be left: the app would open here again each time, also while the server can't be reached. */
const Waiting = ({ children }: { children: ReactNode }) => (
  <Screen reserveDock={false} contentStyle={pageColumn}>
    <ScreenHeader
      title="Configurá tu sucursal"
      back={false}
      right={<CloseButton onPress={leave} />}
    />
    {children}
  </Screen>
);
