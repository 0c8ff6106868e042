/*
 * Draws the sheet in which a reservation is made or changed. The values, problems and limits live
 * in `useReservationFormState`; the fields show them and send each change back through `change`,
 * `chooseDate` or `stepParty`. The day decides which start times can be chosen, and a day without
 * any shows a notice instead of the chips.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { buildDayOptions } from '@/domain/room/reservations/reservationDays';
import { Button, Callout, ChipGroup, FormSheet, Text, TextField } from '@/ui';
import { space } from '@/ui/tokens';
import { PersonasStepper } from '../components/PersonasStepper';
import { type ReservationToForm, useReservationFormState } from './useReservationFormState';

const DAYS_AHEAD = 30;

/**
 * `defaultTableLabel` is only shown under the title; the rest, apart from `onClose`, is handed to
 * the form state.
 */
type ReservationFormProps = ReservationToForm & { defaultTableLabel?: string; onClose: () => void };

export function ReservationForm({ defaultTableLabel, onClose, ...props }: ReservationFormProps) {
  const form = useReservationFormState(props);
  // Built once, when the sheet opens, so the chips keep their order and values while somebody is
  // choosing, even if `form.today` moves on past midnight.
  const [days] = useState(() =>
    buildDayOptions(form.today, DAYS_AHEAD).map(({ iso, label }) => ({ value: iso, label })),
  );
  // The presence of a reservation alone decides between editing and creating, and with it the
  // titles and whether changes count as work.
  const isEdit = props.reservation !== undefined;
  // Chips carry text, so a stay of 120 goes in as "120" and comes back through `Number`. The end
  // time is hidden when there are no start times, as it would belong to a start nobody can choose.
  return (
    <FormSheet
      title={isEdit ? 'Editar reserva' : 'Nueva reserva'}
      description={defaultTableLabel ? `Mesa ${defaultTableLabel}` : undefined}
      // In a new one, choices alone are no work yet.
      hasWork={isEdit && form.isChanged}
      onClose={onClose}
    >
      <TextField
        label="Cliente"
        value={form.customerName}
        error={form.textProblems.customerName}
        onChangeText={(customerName) => form.change({ customerName })}
      />
      <TextField
        label="Teléfono (opcional)"
        keyboardType="phone-pad"
        value={form.customerPhone}
        error={form.textProblems.customerPhone}
        onChangeText={(customerPhone) => form.change({ customerPhone })}
      />
      <PersonasStepper value={form.partySize} largest={form.largestParty} onStep={form.stepParty} />
      <ChipGroup
        label="Fecha"
        layout="horizontal"
        value={form.date}
        options={days}
        onChange={form.chooseDate}
      />
      <StartTimes form={form} />
      <View style={styles.stay}>
        <ChipGroup
          label="Duración"
          value={String(form.stay)}
          options={form.durationOptions}
          onChange={(minutes) => form.change({ stay: Number(minutes) })}
        />
        {form.timeOptions.length > 0 ? (
          <Text variant="caption" tone="muted">
            {`Termina a las ${form.endTime}`}
          </Text>
        ) : null}
      </View>
      <TextField
        label="Notas (opcional)"
        placeholder="Alergias, ocasión, mesa preferida…"
        multiline
        numberOfLines={2}
        value={form.notes}
        error={form.textProblems.notes}
        onChangeText={(notes) => form.change({ notes })}
      />
      {form.error ? (
        <Text variant="caption" tone={form.isReminder ? 'muted' : 'danger'} aria-live="polite">
          {form.error}
        </Text>
      ) : null}
      <Button
        title={isEdit ? 'Guardar cambios' : 'Crear reserva'}
        loading={form.isPending}
        disabled={!form.canSubmit}
        onPress={form.submit}
      />
    </FormSheet>
  );
}

/**
 * Takes the whole form state, so its type follows the hook and needs no second definition.
 */
function StartTimes({ form }: { form: ReturnType<typeof useReservationFormState> }) {
  const { timeOptions, leadMinutes } = form;
  // Happens late in the day, or when the notice the branch asks for reaches past the last half
  // hour.
  if (timeOptions.length === 0) {
    // Used only if `leadMinutes` is above 0: with 30 the text names the 30 minutes and then
    // suggests a later day, with 0 it only suggests the day.
    const notice = `Esta sucursal pide al menos ${leadMinutes} minutos de aviso. `;
    return (
      <Callout
        variant="warning"
        title="Para esta fecha ya no hay horarios"
        description={`${leadMinutes > 0 ? notice : ''}Elegí un día siguiente.`}
      />
    );
  }
  return (
    <ChipGroup
      label="Hora de inicio"
      layout="horizontal"
      value={form.time}
      options={timeOptions}
      onChange={(time) => form.change({ time })}
    />
  );
}

const styles = StyleSheet.create({
  stay: { gap: space.sm },
});
