/*
 * Edits what is printed for the branch: the customer's ticket, the kitchen ticket and which of
 * them print by themselves. There are two ways of saving here. The switches write straight through
 * the query as soon as they are changed, while the texts and the font size collect in the form
 * passed by the page until the button saves them together.
 */
import { isSwitchedOn } from '@/domain/branches/isSwitchedOn';
import { Button, ChipGroup, FormSkeleton, Text, TextField, TitledGroup } from '@/ui';
import { SettingsLoadError } from '../SettingsLoadError';
import type { TicketForm } from '../useTicketForm';
import { TerminalSwitch } from './TerminalSwitch';

/**
 * The constant assertion keeps the values as these three literals instead of plain strings.
 * 'NORMAL' is also what ticketFields falls back to when the branch has chosen no size.
 */
const FONT_SIZES = [
  { value: 'NORMAL', label: 'Normal' },
  { value: 'LARGE', label: 'Grande' },
  { value: 'EXTRA_LARGE', label: 'Extra grande' },
] as const;

export function PrintingBody({ form }: { form: TicketForm }) {
  const { query, fields, change, isChanged, save } = form;
  const { settings, canEdit, isSaving } = query;
  // Fields are locked during a save because the form is reset once it succeeds, and text typed in
  // between could be lost with it.
  const isEditable = canEdit && !isSaving;
  // Checked before the settings, since a load that failed without any would otherwise stay on the
  // skeleton and offer no retry.
  if (query.isError) {
    return (
      <SettingsLoadError
        label="No se pudo cargar la configuración de impresión."
        onRetry={() => void query.refetch()}
      />
    );
  }
  // The fields fall back to blank texts while settings are missing, so showing them now would pass
  // those off as what the branch has stored.
  if (!settings) return <FormSkeleton />;
  // The confirmation for the kitchen ticket depends on the current state: when on, it warns that
  // the kitchen will stop getting paper; when off, it tells what will start printing. The save
  // button appears only for a real change by someone who may edit. Blanks around a text do not
  // count: with 'Gracias' stored, 'Gracias ' shows no button and 'Gracias!' does. A text emptied
  // on purpose does count and is saved as null.
  return (
    <>
      <TitledGroup title="TICKET DEL CLIENTE">
        <TerminalSwitch
          query={query}
          setting="ticketShowLogo"
          label="Imprimir logo"
          hint="Muestra el logo del negocio en el ticket"
        />
        <TextField
          label="Texto al inicio"
          placeholder="Opcional · nombre o mensaje de bienvenida"
          multiline
          editable={isEditable}
          value={fields.ticketHeaderText}
          onChangeText={(ticketHeaderText) => change({ ticketHeaderText })}
        />
        <TextField
          label="Texto al final"
          placeholder="Opcional · agradecimiento o redes sociales"
          multiline
          editable={isEditable}
          value={fields.ticketFooterText}
          onChangeText={(ticketFooterText) => change({ ticketFooterText })}
        />
      </TitledGroup>
      <TitledGroup title="COMANDA DE COCINA">
        <ChipGroup
          label="Tamaño de letra"
          value={fields.kitchenTicketFontSize}
          options={FONT_SIZES}
          disabled={!isEditable}
          onChange={(kitchenTicketFontSize) => change({ kitchenTicketFontSize })}
        />
        <Text variant="caption" tone="muted">
          Grande facilita la lectura. Extra grande puede cortar nombres largos; Normal ahorra papel.
        </Text>
      </TitledGroup>
      <TitledGroup title="IMPRESIÓN AUTOMÁTICA">
        <TerminalSwitch
          query={query}
          setting="autoprintReceiptOnPayment"
          label="Ticket al cobrar"
          hint="Imprime el comprobante cuando se completa el pago"
          confirmation={{
            title: 'Cambiar impresión de comprobantes',
            message:
              'Confirma si quieres que los comprobantes se impriman automáticamente al cobrar.',
          }}
        />
        <TerminalSwitch
          query={query}
          setting="autoprintKitchenTicket"
          label="Comanda al enviar a cocina"
          hint="Imprime los productos que debe preparar el equipo"
          confirmation={{
            title: 'Cambiar impresión automática de cocina',
            message: isSwitchedOn(settings, 'autoprintKitchenTicket')
              ? 'Si la apagas, cocina deja de recibir la comanda impresa al enviar cada pedido: habrá que imprimirla a mano.'
              : 'Al activarla, cada pedido enviado a cocina imprime su comanda automáticamente.',
          }}
        />
        <TerminalSwitch
          query={query}
          setting="printKitchenTicketOnCreate"
          label="Comanda al crear un encargo"
          hint="Imprime también los pedidos programados o para retirar"
          confirmation={{
            title: 'Cambiar impresión de encargos',
            message:
              'Confirma si quieres imprimir automáticamente las comandas al crear un encargo.',
          }}
        />
      </TitledGroup>
      {isChanged ? <Button title="Guardar" loading={isSaving} onPress={() => void save()} /> : null}
    </>
  );
}
