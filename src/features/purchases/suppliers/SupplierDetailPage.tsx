/*
 * Shows one supplier with its contact and payment facts, and lets those with the permission edit
 * it. The query feeds both the heading and the body, where `RecordPage` hands the loaded supplier
 * to its child function. Editing happens in a sheet over the page, and deleting from that sheet
 * leaves the page, since its record is gone.
 */
import CalendarClock from 'lucide-react-native/icons/calendar-clock';
import CircleCheck from 'lucide-react-native/icons/circle-check';
import CreditCard from 'lucide-react-native/icons/credit-card';
import IdCard from 'lucide-react-native/icons/id-card';
import Mail from 'lucide-react-native/icons/mail';
import MapPin from 'lucide-react-native/icons/map-pin';
import User from 'lucide-react-native/icons/user';
import { useState } from 'react';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { counted } from '@/core/text/counted';
import { SupplierFormSheet } from '@/domain/stock/suppliers/form/SupplierFormSheet';
import { useSupplier } from '@/domain/stock/suppliers/supplierQueries';
import type { Supplier } from '@/domain/stock/suppliers/types';
import { RecordPage } from '@/shell/pages/RecordPage';
import { useLeavePage } from '@/shell/pages/useLeavePage';
import { Button, ContactRow, DetailCard, DetailRow } from '@/ui';
import type { Icon } from '@/ui/icon';

export function SupplierDetailPage({ id }: { id: string }) {
  const query = useSupplier(id);
  // Without this permission there is no button, and nothing else opens the sheet.
  const canManage = useCan(PERMISSIONS.SUPPLIER_MANAGE);
  const leave = useLeavePage('/inventory/suppliers');
  // The sheet is mounted only while this is true, so each opening starts from the supplier as it
  // is then.
  const [isEditing, setEditing] = useState(false);
  return (
    <RecordPage
      title={query.data?.name ?? 'Proveedor'}
      description={query.data && stateOf(query.data)}
      create={false}
      query={query}
      errorLabel="No se pudo cargar el proveedor."
    >
      {(supplier) => (
        <>
          <SupplierFacts supplier={supplier} />
          {canManage ? (
            <Button title="Editar proveedor" variant="secondary" onPress={() => setEditing(true)} />
          ) : null}
          {isEditing ? (
            <SupplierFormSheet
              supplier={supplier}
              onClose={() => setEditing(false)}
              onDeleted={leave}
            />
          ) : null}
        </>
      )}
    </RecordPage>
  );
}

/**
 * Used for the heading and for the card, so that both say the same.
 */
const stateOf = ({ isActive }: Supplier) => (isActive ? 'Activo' : 'Inactivo');

function SupplierFacts({ supplier }: { supplier: Supplier }) {
  const { phone, leadTimeDays } = supplier;
  // A fact that is null, undefined or an empty text gets no row. A lead time of 0 days still
  // shows, because it is compared with null and turned into text before it comes here.
  const fact = (icon: Icon, label: string, value: string | null | undefined) =>
    value ? <DetailRow icon={icon} label={label} value={value} /> : null;
  return (
    <DetailCard>
      {fact(CircleCheck, 'Estado', stateOf(supplier))}
      {fact(Mail, 'Email', supplier.email)}
      {phone ? <ContactRow phone={phone} /> : null}
      {fact(User, 'Contacto', supplier.contactName)}
      {fact(MapPin, 'Dirección', supplier.address)}
      {fact(IdCard, 'RUT', supplier.taxId)}
      {fact(CreditCard, 'Términos de pago', supplier.paymentTerms)}
      {fact(
        CalendarClock,
        'Lead time',
        leadTimeDays == null ? null : counted(leadTimeDays, 'día', 'días'),
      )}
    </DetailCard>
  );
}
