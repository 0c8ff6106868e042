/*
 * Lets people look for a free slot by day and party size, and reserve it from there. The choices
 * live in the check, which reads the slots again for another day or size and derives the totals
 * from the answer. Pressing a slot stores it in the check as selected, and that opens the form
 * with the slot's start and end.
 */
import { formatTime } from '@/core/dates/dates';
import { PlainPage } from '@/shell/pages/PlainPage';
import { usePull, useReadAtReturn } from '@/shell/pages/pageQuery';
import { ChipGroup, StatStrip } from '@/ui';
import { colors } from '@/ui/tokens';
import { PersonasStepper } from '../components/PersonasStepper';
import { ReservationFormSheet } from '../ReservationFormSheet';
import { SlotList } from './components/SlotList';
import { type AvailabilityCheck, useAvailabilityCheck } from './useAvailabilityCheck';

export function AvailabilityPage() {
  const check = useAvailabilityCheck();
  const { query, resumen, selected, largestParty } = check;
  // Serves both for saving and for cancelling. Clearing the selection unmounts the sheet, so the
  // next slot opens a new form with its own times.
  const closeForm = () => check.setSelected(null);
  useReadAtReturn(query);
  return (
    <PlainPage
      title="Disponibilidad"
      description={descriptionOf(check)}
      create={false}
      pulling={usePull(query)}
    >
      <ChipGroup
        label="Fecha"
        layout="horizontal"
        value={check.date}
        options={check.dayOptions.map(({ iso, label }) => ({ value: iso, label }))}
        onChange={check.setDate}
      />
      <PersonasStepper value={check.partySize} largest={largestParty} onStep={check.stepParty} />
      {resumen.total > 0 ? (
        <StatStrip
          items={[
            {
              label: 'Turnos con lugar',
              value: String(resumen.libres),
              tone: resumen.libres === 0 ? colors.warning : undefined,
            },
            {
              label: 'Primer horario',
              value: resumen.primerLibre
                ? formatTime(resumen.primerLibre, undefined, check.timeZone)
                : '—',
            },
            { label: 'Lugares libres', value: String(resumen.lugaresLibres) },
          ]}
        />
      ) : null}
      <SlotList check={check} />
      {selected ? (
        <ReservationFormSheet
          defaultStartAt={selected.start}
          defaultEndAt={selected.end}
          onSuccess={closeForm}
          onClose={closeForm}
        />
      ) : null}
    </PlainPage>
  );
}

/**
 * Switched-off reservations come first, whatever slots are there. With 5 free out of 12 it reads
 * "5 de 12 turnos con lugar". Without slots, as before the first answer, the general text stands.
 */
function descriptionOf({ isOff, resumen: { libres, total } }: AvailabilityCheck) {
  if (isOff) return 'Las reservas están apagadas';
  return total > 0 ? `${libres} de ${total} turnos con lugar` : 'Cupos por fecha y tamaño de grupo';
}
