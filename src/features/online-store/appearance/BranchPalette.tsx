/*
 * Lets a branch replace the website's colours one at a time. Tapping a swatch stores its index,
 * which opens a sheet for that entry; the sheet keeps the typed text to itself and hands back
 * either a normalised colour or the empty text. The result goes up through `onChange` and is seen
 * again only when it returns in `entries`.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button, ColorField, FormSheet, Text } from '@/ui';
import { normalizeHex } from '@/ui/color/hexColor';
import { space } from '@/ui/tokens';
import { type PaletteEntry, PaletteStrip } from './PaletteStrip';

/** `override` is the branch's own colour; the empty text takes that of the website. */
type BranchColor = PaletteEntry & { override: string };

type BranchPaletteProps = {
  entries: readonly BranchColor[];
  disabled: boolean;
  /**
   * `index` is the place in `entries`, so the caller has to map it back in the same order.
   */
  onChange: (index: number, value: string) => void;
};

/** The colours of a branch, each its own or that of the website. */
export function BranchPalette({ entries, disabled, onChange }: BranchPaletteProps) {
  // Holds the index rather than the entry, so an open sheet follows the current props. Index 0 is
  // a real choice, hence the comparisons with null.
  const [edited, setEdited] = useState<number | null>(null);
  const entry = edited === null ? undefined : entries[edited];
  return (
    <View style={styles.palette}>
      <PaletteStrip entries={entries} onSelect={disabled ? undefined : setEdited} />
      <Text variant="caption" tone="muted">
        {disabled
          ? 'Colores que usa esta sucursal.'
          : 'Toca un color para personalizarlo o volver a usar el del sitio web.'}
      </Text>
      {entry && edited !== null ? (
        <ColorSheet
          entry={entry}
          disabled={disabled}
          onClose={() => setEdited(null)}
          onChoose={(value) => {
            onChange(edited, value);
            setEdited(null);
          }}
        />
      ) : null}
    </View>
  );
}

type ColorSheetProps = {
  entry: BranchColor;
  disabled: boolean;
  onClose: () => void;
  onChoose: (value: string) => void;
};

function ColorSheet({ entry, disabled, onClose, onChoose }: ColorSheetProps) {
  const { name, value, override } = entry;
  // Read once, when the sheet mounts. Closing unmounts it, which drops a text that wasn't applied
  // and lets the next colour start from its own override.
  const [typed, setTyped] = useState(override);
  // Falsy while the text can't be read as a colour, which keeps the apply button off; going back
  // to the website's colour therefore has a button of its own.
  const color = normalizeHex(typed);
  return (
    <FormSheet title={name} onClose={onClose}>
      <Text tone="muted">
        {`${override ? 'Personalizado para esta sucursal' : 'Heredado del sitio web'} · ${value}`}
      </Text>
      <ColorField
        label="Código HEX"
        wheel
        value={typed}
        fallbackColor={value}
        disabled={disabled}
        onChange={setTyped}
      />
      <View style={styles.buttons}>
        <Button
          title="Heredar del sitio"
          variant="secondary"
          disabled={disabled}
          style={styles.button}
          onPress={() => onChoose('')}
        />
        <Button
          title="Aplicar color"
          disabled={disabled || !color}
          style={styles.button}
          onPress={() => onChoose(color)}
        />
      </View>
    </FormSheet>
  );
}

const styles = StyleSheet.create({
  palette: { gap: space.sm },
  buttons: { flexDirection: 'row', gap: space.md },
  button: { flex: 1 },
});
