/*
 * Shows the loyalty program on one page, below what is owed to guests. Where there is a program,
 * its settings, levels and rules follow as separate panels; where the answer holds none, a panel
 * to create one takes their place. Loading and failure are left to the page frame, which gets the
 * query.
 */
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useLoyaltyProgram } from '@/domain/guests/loyalty/loyaltyQueries';
import { RecordPage } from '@/shell/pages/RecordPage';
import { Skeleton } from '@/ui';
import { FormWithin } from '@/ui/sheet/FormWithin';
import { ConfigProgramPanel } from './components/ConfigProgramPanel';
import { CreateProgramPanel } from './components/CreateProgramPanel';
import { LoyaltyLiabilityStrip } from './components/LoyaltyLiabilityStrip';
import { RulesPanel } from './rules/RulesPanel';
import { TiersPanel } from './tiers/TiersPanel';

export function LoyaltyProgramsPage() {
  const query = useLoyaltyProgram();
  // Doesn't close the page: people without this right see the same panels, and each panel is told
  // so and has to act on it.
  const canManage = useCan(PERMISSIONS.LOYALTY_MANAGE);
  return (
    <RecordPage
      isForm
      title="Programa de fidelidad"
      description="Acumulación, canje, niveles y cashback"
      create={false}
      query={query}
      errorLabel="No se pudo cargar."
      skeleton={
        <>
          <Skeleton height={80} radius={16} />
          <Skeleton height={220} radius={16} />
        </>
      }
    >
      {(program) => (
        <>
          <LoyaltyLiabilityStrip />
          {program ? (
            <>
              <FormWithin>
                <ConfigProgramPanel program={program} canManage={canManage} />
              </FormWithin>
              <TiersPanel tiers={program.tiers} canManage={canManage} />
              <RulesPanel rules={program.rules} canManage={canManage} />
            </>
          ) : (
            <CreateProgramPanel canManage={canManage} />
          )}
        </>
      )}
    </RecordPage>
  );
}
