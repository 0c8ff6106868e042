/*
 * Puts the shared catalogue above the methods of the current branch and opens the form sheet over
 * both. The edit permission is read once here: without it the catalogue gets no `onEdit`, the
 * branch part gets `canEdit` false, and a notice explains why.
 */
import { useState } from 'react';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import type { PosPaymentMethod } from '@/domain/sales/payments/types';
import { PlainPage } from '@/shell/pages/PlainPage';
import { Callout } from '@/ui';
import { MethodCatalogue } from './components/MethodCatalogue';
import { MethodsOfBranch } from './components/MethodsOfBranch';
import { PaymentMethodFormSheet } from './PaymentMethodFormSheet';

export function PaymentMethodsPage() {
  const branchId = useCurrentBranchId() ?? '';
  const canEdit = useCan(PERMISSIONS.SETTINGS_PAYMENT_METHODS_EDIT);
  // Three states in one: null is closed, 'new' is an empty form, a method is that one being
  // edited.
  const [sheet, setSheet] = useState<PosPaymentMethod | 'new' | null>(null);
  // Both 'new' and null become undefined here, so `sheet` and not `edited` must decide whether the
  // form is shown.
  const edited = sheet === 'new' ? undefined : (sheet ?? undefined);
  return (
    <PlainPage title="Métodos de pago" description={canEdit ? 'De esta sucursal' : 'Solo lectura'}>
      {canEdit ? null : (
        <Callout
          title="Solo lectura"
          description="Tu rol puede ver los métodos de pago, pero no cambiarlos."
        />
      )}
      <MethodCatalogue onEdit={canEdit ? (method) => setSheet(method ?? 'new') : undefined} />
      <MethodsOfBranch key={branchId} branchId={branchId} canEdit={canEdit} />
      {sheet ? (
        <PaymentMethodFormSheet
          key={edited?.id ?? 'new'}
          method={edited}
          onClose={() => setSheet(null)}
        />
      ) : null}
    </PlainPage>
  );
}
