/*
 * Shows the terminal settings of the current branch in two tabs, one for sales and one for
 * printing. The sales switches save by themselves, while the ticket texts wait in a form that this
 * page owns and passes to the printing tab.
 */
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { PlainPage } from '@/shell/pages/PlainPage';
import { Callout, ChipGroup, Text } from '@/ui';
import { PrintingBody } from './components/PrintingBody';
import { SalesBehaviorBody } from './components/SalesBehaviorBody';
import { usePosTerminalTabs } from './usePosTerminalTabs';
import { useTicketForm } from './useTicketForm';

export function PosTerminalSettingsPage() {
  const branchId = useCurrentBranchId();
  // Called above the keyed component, so the open tab survives a change of branch while the form
  // below starts afresh.
  const tabs = usePosTerminalTabs();
  // What was typed for one branch never reaches another one.
  return <TerminalOfBranch key={branchId} {...tabs} />;
}

function TerminalOfBranch({ tabs, tab, setTab }: ReturnType<typeof usePosTerminalTabs>) {
  const canEdit = useCan(PERMISSIONS.BRANCH_SETTINGS_EDIT);
  // Held here because PrintingBody is unmounted on the sales tab: typed text outlives a change of
  // tab, and hasWork still reports it.
  const ticketForm = useTicketForm();
  return (
    <PlainPage
      title="Terminal de Rurezo"
      description={canEdit ? 'Pedidos e impresión' : 'Solo lectura'}
      hasWork={ticketForm.isChanged}
    >
      <ChipGroup
        scroll
        value={tab}
        options={tabs.map(({ id, label }) => ({ value: id, label }))}
        onChange={setTab}
      />
      {canEdit ? (
        <Text variant="caption" tone="muted">
          Los interruptores se guardan al cambiarlos. Los campos se guardan con su botón.
        </Text>
      ) : (
        <Callout
          title="Solo lectura"
          description="Tu rol puede ver la configuración del terminal, pero no cambiarla."
        />
      )}
      {tab === 'sale' ? <SalesBehaviorBody /> : <PrintingBody form={ticketForm} />}
    </PlainPage>
  );
}
