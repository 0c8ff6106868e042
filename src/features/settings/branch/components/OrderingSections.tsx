/*
 * Three parts of the branch settings about how customers order: who confirms online orders, the
 * WhatsApp number that customers see, and ordering by QR code. They share the page's form and keep
 * no state. All choices and the number go to the draft through change; only the QR switch is saved
 * at once through saveToggle.
 */
import { View } from 'react-native';
import { AutoSaveSwitchRow, ChoiceGroup, Text, TextField } from '@/ui';
import { space } from '@/ui/tokens';
import { CONFIRM_MODES, ORDER_FLOWS } from '../settingOptions';
import type { BranchSettingsForm } from '../useBranchSettingsForm';

type SectionProps = { form: BranchSettingsForm };

/**
 * Serves as placeholder and in the error text, so both show the same format, with plus sign and
 * country code.
 */
const EXAMPLE_NUMBER = '+56987654321';

/**
 * The advice follows the draft, so it appears as soon as "AUTO" is picked, before anything is
 * saved.
 */
export function OnlineConfirmation({ form }: SectionProps) {
  const mode = form.fields.onlineOrderConfirmMode;
  return (
    <View style={{ gap: space.sm }}>
      <ChoiceGroup
        label="Quién confirma los pedidos online"
        value={mode}
        options={CONFIRM_MODES}
        disabled={!form.editable}
        onChange={(onlineOrderConfirmMode) => form.change({ onlineOrderConfirmMode })}
      />
      {mode === 'AUTO' ? (
        <Text variant="caption" tone="muted">
          Necesita la caja abierta. Y para que la comanda salga sola, dejá un equipo en modo
          estación (Ajustes › Impresoras) — si no, se encola y espera a que alguien la tome.
        </Text>
      ) : null}
    </View>
  );
}

/**
 * An empty number has a meaning of its own: as the caption says, bank transfer is then no longer
 * offered in online orders. Whether the text is acceptable is up to the form's whatsappValid, and
 * what is typed reaches the draft either way.
 */
export const WhatsAppField = ({ form }: SectionProps) => (
  <View style={{ gap: space.xs }}>
    <TextField
      label="WhatsApp de la sucursal (lo ve el cliente)"
      placeholder={EXAMPLE_NUMBER}
      keyboardType="phone-pad"
      autoCapitalize="none"
      editable={form.editable}
      value={form.fields.customerWhatsappNumber}
      error={form.whatsappValid ? undefined : `Escribilo con código de país, ej. ${EXAMPLE_NUMBER}`}
      onChangeText={(customerWhatsappNumber) => form.change({ customerWhatsappNumber })}
    />
    <Text variant="caption" tone="muted">
      A este número le manda el cliente el comprobante cuando paga por transferencia. Si lo dejás
      vacío, la transferencia deja de ofrecerse como forma de pago en los pedidos online.
    </Text>
  </View>
);

/**
 * The switch asks first, with one wording for both directions, because customers feel the change
 * immediately. The four choices show only while it is on, and hiding them changes none of their
 * fields. Table and kiosk have separate fields for flow and for confirmation but draw on the same
 * two option lists, so a new option in a list appears for both.
 */
export function QrOrdering({ form }: SectionProps) {
  const { fields, change, editable } = form;
  return (
    <>
      <AutoSaveSwitchRow
        label="Auto-pedido por QR"
        hint="El cliente escanea el QR de la mesa o kiosco y pide desde su teléfono"
        value={form.isOn('qrOrderingEnabled')}
        disabled={!editable}
        confirmation={{
          title: 'Cambiar pedidos por QR',
          message:
            'Esto cambia de inmediato si los clientes pueden pedir desde los códigos QR de esta sucursal.',
          confirmLabel: 'Aplicar cambio',
        }}
        onSave={(isOn) => form.saveToggle('qrOrderingEnabled', isOn)}
      />
      {form.isOn('qrOrderingEnabled') ? (
        <>
          <ChoiceGroup
            label="Flujo del QR de mesa"
            value={fields.qrOrderFlow}
            options={ORDER_FLOWS}
            disabled={!editable}
            onChange={(qrOrderFlow) => change({ qrOrderFlow })}
          />
          <ChoiceGroup
            label="Flujo del kiosco"
            value={fields.kioskOrderFlow}
            options={ORDER_FLOWS}
            disabled={!editable}
            onChange={(kioskOrderFlow) => change({ kioskOrderFlow })}
          />
          <ChoiceGroup
            label="Verificación del QR de mesa"
            value={fields.qrConfirmMode}
            options={CONFIRM_MODES}
            disabled={!editable}
            onChange={(qrConfirmMode) => change({ qrConfirmMode })}
          />
          <ChoiceGroup
            label="Verificación del kiosco"
            value={fields.kioskConfirmMode}
            options={CONFIRM_MODES}
            disabled={!editable}
            onChange={(kioskConfirmMode) => change({ kioskConfirmMode })}
          />
          <Text variant="caption" tone="muted">
            El kiosco es desatendido: conviene «Pago primero» para no dejar comandas impagas sin
            nadie mirando.
          </Text>
        </>
      ) : null}
    </>
  );
}
