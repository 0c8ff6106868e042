/*
 * Draws the couriers page of the current branch: summary figures, the deliveries under way and the
 * couriers themselves. One hook supplies the rows, totals, clock and refetch, and the page itself
 * keeps only which sheet is open. Pressing a courier opens the settlement sheet and asking to
 * reassign a delivery opens the assignment sheet, while a cancellation goes back to the hook. Both
 * lists sit inside one StateView, and each also hands its own state to a SectionBody, so one list
 * can fail or be empty beside the other.
 */
import Bike from 'lucide-react-native/icons/bike';
import CircleCheck from 'lucide-react-native/icons/circle-check';
import Clock from 'lucide-react-native/icons/clock';
import { useState } from 'react';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { AssignCourierSheet } from '@/domain/orders/couriers/AssignCourierSheet';
import { courierName } from '@/domain/orders/couriers/courierName';
import type { resumenReparto } from '@/domain/orders/couriers/deliveryRules';
import type { Courier } from '@/domain/orders/couriers/types';
import { PlainPage } from '@/shell/pages/PlainPage';
import { StateView, StatStrip, TitledGroup } from '@/ui';
import { colors } from '@/ui/tokens';
import { CourierRow } from './components/CourierRow';
import { DeliveryRow } from './components/DeliveryRow';
import { SectionBody } from './components/SectionBody';
import { describeDeliveries, orderLabel } from './deliveryTexts';
import { SettleCourierSheet } from './settlement/SettleCourierSheet';
import { useCouriersPageState } from './useCouriersPageState';

/** Who takes orders to customers, what is on its way, and what each courier owes or is owed. */
export function CouriersListPage() {
  // What is open belongs to the branch: a courier is paid out of its till.
  return <CouriersOfBranch key={useCurrentBranchId()} />;
}

/**
 * The caller keys this by branch id, so a change of branch remounts it and both sheet states start
 * at null again.
 */
function CouriersOfBranch() {
  const page = useCouriersPageState();
  const { couriers, deliveries, resumen } = page;
  const [reassigningId, setReassigningId] = useState<string | null>(null);
  // The courier is kept as it was when pressed, so a later refetch changes neither the id nor the
  // name that the sheet gets.
  const [settling, setSettling] = useState<Courier | null>(null);
  // Looked up afresh on each render. The sheet opens on the id and not on this row, so it stays
  // open when a refetch drops the delivery; only its order label becomes undefined.
  const reassigned = deliveries.rows.find(({ id }) => id === reassigningId);
  return (
    <PlainPage
      title="Repartidores"
      description={describeDeliveries(resumen)}
      pulling={page.pulling}
    >
      <StateView
        loading={page.isLoading}
        error={page.isError}
        errorLabel="No se pudieron cargar los repartidores ni las entregas."
        onRetry={() => void page.refetch()}
      >
        {couriers.rows.length + deliveries.rows.length > 0 ? <Figures {...resumen} /> : null}
        <TitledGroup title="Entregas en curso">
          <SectionBody {...deliveries.section} emptyLabel="No hay entregas en curso.">
            {deliveries.rows.map((assignment) => (
              <DeliveryRow
                key={assignment.id}
                assignment={assignment}
                now={page.now}
                busy={page.isCancelling(assignment.id)}
                onCancel={page.askToCancel}
                onReassign={setReassigningId}
              />
            ))}
          </SectionBody>
        </TitledGroup>
        <TitledGroup title="Tus repartidores">
          <SectionBody
            {...couriers.section}
            emptyLabel="No hay repartidores. Invitá a uno desde Equipo (rol repartidor)."
          >
            {couriers.rows.map((courier) => (
              <CourierRow
                key={courier.id}
                courier={courier}
                onSettle={() => setSettling(courier)}
              />
            ))}
          </SectionBody>
        </TitledGroup>
      </StateView>
      {reassigningId ? (
        <AssignCourierSheet
          reassignId={reassigningId}
          orderLabel={(reassigned && orderLabel(reassigned)) ?? undefined}
          onAssigned={() => void page.refetch({ cancelRefetch: false })}
          onClose={() => setReassigningId(null)}
        />
      ) : null}
      {settling ? (
        <SettleCourierSheet
          courierId={settling.id}
          courierName={courierName(settling)}
          onClose={() => setSettling(null)}
        />
      ) : null}
    </PlainPage>
  );
}

/**
 * The two warning tones come from opposite tests: no courier free warns, and so does at least one
 * late pickup. With 0 disponibles and 2 demoradas both figures are tinted; with 3 and 0 neither
 * is.
 */
const Figures = ({ disponibles, enEntrega, demoradas }: ReturnType<typeof resumenReparto>) => (
  <StatStrip
    items={[
      {
        label: 'Disponibles',
        value: String(disponibles),
        icon: CircleCheck,
        tone: disponibles === 0 ? colors.warning : undefined,
      },
      { label: 'En entrega', value: String(enEntrega), icon: Bike },
      {
        label: 'Sin retirar',
        value: String(demoradas),
        icon: Clock,
        tone: demoradas > 0 ? colors.warning : undefined,
      },
    ]}
  />
);
