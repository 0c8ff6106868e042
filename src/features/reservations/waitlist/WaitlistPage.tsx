/*
 * Shows the queue of the current branch, one status at a time, with its figures, status chips and
 * the sheet for adding guests. One hook holds the query, the form and the steps, and its `page`
 * object goes whole to the stats, the rows and the sheet, so they share the same entries and the
 * same minute. While the queue is switched off, the page offers no way to add guests but keeps
 * listing those already there.
 */
import Users from 'lucide-react-native/icons/users';
import { useState } from 'react';
import { formatElapsed } from '@/core/dates/dates';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { ListPage } from '@/shell/pages/ListPage';
import { Callout, ChipGroup, StatStrip } from '@/ui';
import { colors } from '@/ui/tokens';
import { WaitlistFormSheet } from './components/WaitlistFormSheet';
import { WaitlistRow } from './components/WaitlistRow';
import type { WaitlistStatus } from './types';
import { useWaitlistPageState, type WaitlistPageState } from './useWaitlistPageState';
import { describeQueue } from './waitlistRules';

/**
 * The chosen value becomes part of the query, so a chip loads another list instead of hiding rows
 * of this one.
 */
const FILTERS: { value: WaitlistStatus; label: string }[] = [
  { value: 'WAITING', label: 'Esperando' },
  { value: 'NOTIFIED', label: 'Avisados' },
  { value: 'SEATED', label: 'Sentados' },
  { value: 'CANCELLED', label: 'Se fueron' },
];

/**
 * The Record type asks for a text for each status: adding a status to the type won't compile until
 * it has one here.
 */
const EMPTY_LABELS: Readonly<Record<WaitlistStatus, string>> = {
  WAITING: 'No hay nadie esperando.',
  NOTIFIED: 'Nadie avisado en este momento.',
  SEATED: 'Todavía nadie pasó de la fila a una mesa.',
  CANCELLED: 'Nadie se fue de la fila.',
};

const ADD = 'Anotar en la fila';

/** Guests without a reservation, in the order in which they came. */
export function WaitlistPage() {
  const page = useWaitlistPageState(useCurrentBranchId());
  const { status, isSwitchedOff } = page;
  // Only mounts and unmounts the sheet. What was typed lives in the page state and outlasts it.
  const [isAdding, setAdding] = useState(false);
  // Resets before opening, because the text and the problem of the guests before would otherwise
  // still stand in the form.
  function openForm() {
    page.resetForm();
    setAdding(true);
  }
  // The label for the empty list is given only under WAITING, the list in which a new entry turns
  // up.
  return (
    <ListPage
      title="Fila de espera"
      description={
        isSwitchedOff ? 'Desactivada en esta sucursal' : describeQueue(status, page.summary)
      }
      create={
        !isSwitchedOff && {
          label: ADD,
          emptyLabel: status === 'WAITING' ? ADD : undefined,
          onPress: openForm,
        }
      }
      intro={
        isSwitchedOff ? (
          <Callout
            title="La fila de espera está desactivada"
            description="No se puede anotar gente nueva. Los que ya estaban anotados se siguen pudiendo avisar y sentar. Se activa en Configuración de reservas."
          />
        ) : null
      }
      filters={
        <>
          <QueueStats page={page} />
          <ChipGroup
            label="Estado"
            layout="horizontal"
            value={status}
            options={FILTERS}
            onChange={page.setStatus}
          />
        </>
      }
      query={page.query}
      rows={page.entries}
      separator="fullLine"
      renderRow={(entry) => <WaitlistRow entry={entry} page={page} />}
      errorLabel="No se pudo cargar la fila."
      emptyLabel={EMPTY_LABELS[status]}
      emptyIcon={Users}
    >
      {isAdding ? <WaitlistFormSheet page={page} onClose={() => setAdding(false)} /> : null}
    </ListPage>
  );
}

function QueueStats({ page }: { page: WaitlistPageState }) {
  // Worked out from the entries of the chosen status alone, so they describe the queue only while
  // that status is WAITING.
  const { inQueue, averageWait, late } = page.summary;
  if (page.status !== 'WAITING' || inQueue === 0) return null;
  return (
    <StatStrip
      items={[
        { label: 'En la fila', value: String(inQueue) },
        { label: 'Espera promedio', value: formatElapsed(averageWait) },
        {
          label: 'Hace +30 min',
          value: String(late),
          tone: late > 0 ? colors.warning : undefined,
        },
      ]}
    />
  );
}
