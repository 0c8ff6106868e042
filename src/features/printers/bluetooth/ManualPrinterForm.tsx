/*
 * Lets people type in a thermal printer instead of finding it by a scan. The form stays folded
 * behind its header until that is pressed. The texts share one state object, while the roll width
 * and the cutter have their own; adding puts them together into one printer, hands it to the store
 * of paired printers, and folds the form again.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { addThermalPrinter } from '@/printing/paired-printers/thermalPrinters';
import { Button, ChipGroup, SwitchRow, Text, TextField } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { font, space } from '@/ui/tokens';
import { colsOf, ROLL_WIDTHS } from './rollWidths';
import { typedDeviceId } from './typedDeviceId';

/**
 * Serves as the first state, as the state after adding, and as the list of names that fieldOf
 * accepts. Typing copies it and never changes it.
 */
const NO_TEXTS = { name: '', deviceId: '', serviceUUID: '', characteristicUUID: '' };

/** For a printer that no scan finds, or on a device that can't scan. */
export function ManualPrinterForm() {
  // Folding hides the fields but not their state, which lives in this component: a half typed
  // printer is still there when the form opens again.
  const [isOpen, setOpen] = useState(false);
  const [texts, setTexts] = useState(NO_TEXTS);
  // The chips work with strings, so the width stays one until colsOf turns it into columns; "48"
  // ends up as cols: 48.
  const [rollWidth, setRollWidth] = useState('48');
  const [hasAutoCutter, setAutoCutter] = useState(true);
  const fieldOf = (name: keyof typeof NO_TEXTS) => ({
    value: texts[name],
    // Builds on the latest state, not on the texts of this render, so changes to two fields in a
    // row don't undo each other.
    onChangeText: (typed: string) => setTexts((before) => ({ ...before, [name]: typed })),
  });
  const name = texts.name.trim();
  // Worked out on each render because the button depends on it too. " aa:bb:cc:dd:ee:0f " becomes
  // "AA:BB:CC:DD:EE:0F".
  const deviceId = typedDeviceId(texts.deviceId);

  function add() {
    // An empty text spreads to nothing, so an optional UUID left blank is absent from the printer
    // and not stored as "".
    const serviceUUID = texts.serviceUUID.trim();
    const characteristicUUID = texts.characteristicUUID.trim();
    addThermalPrinter({
      deviceId,
      name,
      cols: colsOf(rollWidth),
      hasAutoCutter,
      ...(serviceUUID && { serviceUUID }),
      ...(characteristicUUID && { characteristicUUID }),
    });
    // Roll width and cutter keep their last choice for the next printer.
    setTexts(NO_TEXTS);
    setOpen(false);
  }

  return (
    <View style={styles.form}>
      <Pressable
        role="button"
        aria-label="Agregar impresora manualmente"
        aria-expanded={isOpen}
        onPress={() => setOpen(!isOpen)}
        style={({ pressed }) => [styles.header, pressed && styles.pressed]}
      >
        <Text variant="label" tone="muted">
          Agregar manualmente
        </Text>
        <Text variant="caption" tone="accent" style={styles.strong}>
          {isOpen ? 'Ocultar' : 'Avanzado'}
        </Text>
      </Pressable>
      {isOpen && (
        <>
          <TextField label="Nombre" placeholder="Ej. Cocina 80mm" {...fieldOf('name')} />
          <TextField
            label="ID del dispositivo (BLE)"
            placeholder="MAC / UUID"
            autoCapitalize="none"
            autoCorrect={false}
            {...fieldOf('deviceId')}
          />
          <ChipGroup
            label="Ancho del rollo"
            value={rollWidth}
            options={ROLL_WIDTHS}
            onChange={setRollWidth}
          />
          <SwitchRow
            label="Tiene cortador automático"
            value={hasAutoCutter}
            onValueChange={setAutoCutter}
          />
          <TextField
            label="Service UUID (opcional)"
            autoCapitalize="none"
            autoCorrect={false}
            {...fieldOf('serviceUUID')}
          />
          <TextField
            label="Characteristic UUID (opcional)"
            autoCapitalize="none"
            autoCorrect={false}
            {...fieldOf('characteristicUUID')}
          />
          <Button title="Agregar" disabled={!name || !deviceId} onPress={add} />
        </>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  form: { gap: space.md },
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    minHeight: 44,
  },
  strong: { fontWeight: font.weight.bold },
  pressed: { opacity: 0.7 },
});
