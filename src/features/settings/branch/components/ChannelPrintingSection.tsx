/*
 * Sets for each ordering channel whether kitchen tickets print by themselves, and tells whether a
 * printer is assigned at all. Each channel stores null, true or false; optionOf turns that into a
 * choice on the screen, and STORED turns the choice back for the form's draft. The general setting
 * is only read here, to say what "INHERIT" currently amounts to.
 */
import { usePrinters } from '@/printing/server-printers/printerQueries';
import { Callout, ChoiceGroup, Text } from '@/ui';
import type { BranchSettingsForm } from '../useBranchSettingsForm';

const CHANNELS = [
  { key: 'webAutoprintKitchenTicket', label: 'Web' },
  { key: 'qrAutoprintKitchenTicket', label: 'Mesa QR' },
  { key: 'kioskAutoprintKitchenTicket', label: 'Kiosco' },
] as const;

const OPTIONS = [
  { value: 'INHERIT', label: 'Usar ajuste general' },
  { value: 'ON', label: 'Imprimir automáticamente' },
  { value: 'OFF', label: 'Impresión manual' },
] as const;

/**
 * The inverse of optionOf: change both together, or a choice would come back as another one.
 */
const STORED = { INHERIT: null, ON: true, OFF: false } as const;

/**
 * Null must be told from false: null follows the general setting, while false stays manual even
 * when the general one is automatic.
 */
function optionOf(stored: boolean | null) {
  if (stored == null) return 'INHERIT';
  return stored ? 'ON' : 'OFF';
}

export function ChannelPrintingSection({ form }: { form: BranchSettingsForm }) {
  const { fields, change, editable, isOn } = form;
  const { data: printers } = usePrinters();
  // One that was deleted stays chosen. Until the others are read, nobody knows.
  const isThere = (chosen: string) => printers?.some(({ id }) => id === chosen) ?? chosen !== '';
  // Either printer is enough. With "p1" chosen, an unread list counts it as there, but a list that
  // was read and is empty does not, because "some" then gives false and the fallback is not used.
  const hasPrinter =
    isThere(fields.defaultKitchenPrinterId) || isThere(fields.defaultReceiptPrinterId);
  const general = isOn('autoprintKitchenTicket') ? 'automática' : 'manual';
  return (
    <>
      <Text variant="subtitle">Impresión de pedidos por canal</Text>
      <Text variant="caption" tone="muted">
        {`Ajuste general: ${general}. La comanda se envía después de cumplir la aprobación y el pago requeridos. Esto no cambia quién confirma los pedidos.`}
      </Text>
      {CHANNELS.map(({ key, label }) => (
        <ChoiceGroup
          key={key}
          label={label}
          value={optionOf(fields[key])}
          options={OPTIONS}
          disabled={!editable}
          onChange={(option) => change({ [key]: STORED[option] })}
        />
      ))}
      {hasPrinter ? (
        <Callout
          title="Verifica la estación de impresión"
          description="Hay una impresora asignada. Para imprimir sin intervención, debe estar encendida y un POS conectado debe tener activo el modo estación. Esta configuración no comprueba la conexión física."
        />
      ) : (
        <Callout
          variant="warning"
          title="Falta asignar una impresora"
          description="Selecciona una impresora de cocina o de comprobantes y activa el modo estación en Ajustes › Impresoras. Sin impresora asignada no se genera la comanda automática."
        />
      )}
    </>
  );
}
