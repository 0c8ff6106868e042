/*
 * Asks for an optional label and creates a kiosk point through the shared record sheet. The
 * keyboard's submit key and the button at the foot work on the same form object, so both take the
 * one path through read.
 */
import { useRecordSheet } from '@/core/forms/useRecordSheet';
import { qrPointWrites } from '@/domain/room/qr-points/qrPointQueries';
import { FormSheet, RecordActions, Text, TextField } from '@/ui';

export function CreateKioskSheet({ onClose }: { onClose: () => void }) {
  const { fields, change, ...form } = useRecordSheet({
    record: undefined,
    writes: qrPointWrites,
    fields: { label: '' },
    // A label of spaces alone counts as none: " Entrada " is read as { label: 'Entrada' }, while "
    // " gives {}, without a label key.
    read({ label }) {
      const name = label.trim();
      return name ? { label: name } : {};
    },
    onClose,
    texts: {
      created: 'Kiosco creado',
      notCreated: 'No se pudo crear el punto de kiosco.',
    },
  });
  return (
    <FormSheet title="Nuevo kiosco" onClose={onClose}>
      <TextField
        label="Etiqueta (opcional)"
        placeholder="Ej. Kiosco entrada"
        autoFocus
        value={fields.label}
        onChangeText={(label) => change({ label })}
        onSubmitEditing={form.submit}
      />
      <Text variant="caption" tone="muted">
        Un punto de kiosco genera un QR permanente para que el cliente pida sin mesa
        (mostrador/autoservicio).
      </Text>
      <RecordActions submitLabel="Crear kiosco" form={form} />
    </FormSheet>
  );
}
