/*
 * Draws the availability settings: a main switch, three number fields with presets, the waiting
 * list and a sentence that sums them up. It keeps no state of its own; values come from the
 * section, and every edit goes back through its change function as an object with just the edited
 * field.
 */
import CalendarCheck from 'lucide-react-native/icons/calendar-check';
import { Callout, FormSection, RowSeparator, SwitchRow, Text } from '@/ui';
import { availabilitySummary } from '../availabilitySummary';
import { LEAD_PRESETS, LIMITS, PARTY_PRESETS, SLOT_PRESETS } from '../presets';
import type { AvailabilitySectionState } from '../useAvailabilitySectionState';
import { PresetField } from './PresetField';

export function AvailabilitySection({ section }: { section: AvailabilitySectionState }) {
  // Switching reservations off only disables the other controls. Their values stay in the section
  // and on screen, as the callout promises.
  const { enabled, change } = section;
  // The limits given here must fit the unit of their field: minutes for lead and slot, people for
  // the party. The sentence at the end gets the whole section, so it follows each edit at once,
  // and the polite live region lets screen readers announce it.
  return (
    <FormSection icon={CalendarCheck} title="Disponibilidad">
      <SwitchRow
        label="Recibir reservas en esta sucursal"
        hint="Es el interruptor maestro: apagado, el local no toma reservas ni lista de espera."
        value={enabled}
        onValueChange={(next) => change({ enabled: next })}
      />
      {enabled ? null : (
        <Callout
          title="Reservas apagadas"
          description="Lo de abajo se guarda igual, pero no se aplica hasta que las vuelvas a prender."
        />
      )}
      <PresetField
        label="Con cuánta antelación pueden reservar"
        value={section.lead}
        presets={LEAD_PRESETS}
        otherLabel="Minutos"
        unit="minutos"
        limit={LIMITS.lead}
        disabled={!enabled}
        onChange={(lead) => change({ lead })}
      />
      <PresetField
        label="Duración de cada bloque"
        value={section.slot}
        presets={SLOT_PRESETS}
        otherLabel="Minutos"
        unit="minutos"
        limit={LIMITS.slot}
        disabled={!enabled}
        onChange={(slot) => change({ slot })}
      />
      <PresetField
        label="Grupo más grande que aceptás"
        value={section.maxParty}
        presets={PARTY_PRESETS}
        otherLabel="Personas"
        unit="personas"
        limit={LIMITS.party}
        disabled={!enabled}
        onChange={(maxParty) => change({ maxParty })}
      />
      <SwitchRow
        label="Lista de espera"
        hint="Cuando no queda cupo, el cliente se anota igual y lo llamás si se libera."
        value={section.waitlist}
        disabled={!enabled}
        onValueChange={(waitlist) => change({ waitlist })}
      />
      <RowSeparator inset={0} />
      <Text variant="caption" tone="muted" aria-live="polite">
        {availabilitySummary(section)}
      </Text>
    </FormSection>
  );
}
