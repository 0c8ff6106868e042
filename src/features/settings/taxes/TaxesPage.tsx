/*
 * Shows how IVA applies in the current branch, and links to the list of rates for those who may
 * view the catalog. The page is mounted anew for each branch, and one form object serves both the
 * body that edits it and the shell that is told about unsaved work.
 */
import { router } from 'expo-router';
import Percent from 'lucide-react-native/icons/percent';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { PlainPage } from '@/shell/pages/PlainPage';
import { Callout, NavCard, Text } from '@/ui';
import { SettlingRows } from '@/ui/list/SettlingRows';
import { colors, space } from '@/ui/tokens';
import { IvaBody } from './IvaBody';
import { useIvaForm } from './useIvaForm';

export function TaxesPage() {
  const branchId = useCurrentBranchId();
  // A mode chosen for one branch never reaches another one.
  return <TaxesOfBranch key={branchId} />;
}

/**
 * The form is held here and not in IvaBody because hasWork needs its isChanged as well.
 */
function TaxesOfBranch() {
  const form = useIvaForm();
  const canEdit = useCan(PERMISSIONS.BRANCH_SETTINGS_EDIT);
  // A separate right from canEdit: someone may be limited to reading the IVA mode and still get
  // the link to the rates.
  const canSeeRates = useCan(PERMISSIONS.CATALOG_VIEW);
  return (
    <PlainPage
      title="Impuestos"
      description={canEdit ? 'IVA de esta sucursal' : 'Solo lectura'}
      hasWork={form.isChanged}
    >
      {canEdit ? null : (
        <Callout
          title="Solo lectura"
          description="Tu rol puede ver cómo se aplica el IVA, pero no cambiarlo."
        />
      )}
      <IvaBody form={form} />
      {canSeeRates ? (
        <SettlingRows order={form.query.isError} style={{ gap: space.md }}>
          <Text variant="label" tone="faint">
            Tasas
          </Text>
          <NavCard
            icon={Percent}
            tone={colors.accent}
            title="Tasas de impuesto"
            description="Las tasas que se aplican a cada producto"
            onPress={() => router.push('/catalog/tax-rates')}
          />
        </SettlingRows>
      ) : null}
    </PlainPage>
  );
}
