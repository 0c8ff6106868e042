/*
 * A field that opens a bottom sheet to choose one option from. Select owns whether the sheet is
 * open and what is searched for, while the chosen value stays with the caller. Typing narrows the
 * options, the first of them become rows, and a press on a row reports its value and closes the
 * sheet. Field draws the closed state together with its problem, Row a line in the sheet.
 */
import Check from 'lucide-react-native/icons/check';
import ChevronsUpDown from 'lucide-react-native/icons/chevrons-up-down';
import { useId, useRef, useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { useIsReadOnly } from '@/core/permissions/accessLevels';
import { plainText } from '@/core/text/plainText';
import { useAppColor, useAppControlColors } from '../appColor';
import { UnlistedNote } from '../list/UnlistedNote';
import { Faded } from '../motion/Faded';
import { Pressable } from '../motion/Pressable';
import { BottomSheet } from '../sheet/BottomSheet';
import { SheetScroll } from '../sheet/SheetScroll';
import { SHEET_FIELD } from '../sheet/sheetTokens';
import { useFieldProblem } from '../sheet/useFieldProblem';
import { FieldError } from '../text/FieldError';
import { SearchField } from '../text/SearchField';
import { Text } from '../text/Text';
import { colors, font, radius, space, withAlpha } from '../tokens';

type SelectProps<Value extends string> = {
  label?: string;
  /**
   * A value that isn't among the options shows the placeholder, just like null, but doesn't mark
   * "Sin selección" as chosen.
   */
  value: Value | null | undefined;
  /**
   * Values serve as React keys and must be unique. Labels are what the search looks at.
   */
  options: readonly { value: Value; label: string }[];
  placeholder?: string;
  /**
   * Null arrives only through "Sin selección", so without allowClear the caller gets option values
   * alone.
   */
  onChange: (value: Value | null) => void;
  /** Offers "Sin selección", which chooses null. */
  allowClear?: boolean;
  /** Without it the field follows the access scope around it. */
  disabled?: boolean;
};

export function Select<Value extends string>({
  label,
  value,
  options,
  placeholder = 'Seleccionar',
  onChange,
  allowClear = false,
  disabled,
}: SelectProps<Value>) {
  const isReadOnly = useIsReadOnly();
  // An explicit false counts too: it keeps the field usable inside a read-only scope, which ||
  // would not.
  const isDisabled = disabled ?? isReadOnly;
  // The list may take 60 % of the window's height, 480 of 800, and scrolls beyond that. The hook
  // renders again when the window changes, so the limit follows a rotation.
  const { height } = useWindowDimensions();
  const [isOpen, setOpen] = useState(false);
  const [search, setSearch] = useState('');
  const appColor = useAppColor();
  // The search and the labels go through the same plainText, so "te" finds "Té".
  const wanted = plainText(search);
  // Counts all options and not those found, or the search field would vanish as soon as typing
  // left ten or fewer. Ten options have no search, eleven do.
  const hasSearch = options.length > MANY;
  // Every way out of the sheet comes through here. Without clearing the search, the next opening
  // would start with a filtered list.
  const close = () => {
    setOpen(false);
    setSearch('');
  };
  // Filters before the list is cut to MOST_SHOWN, so an option far down can still be found. An
  // empty search keeps all options in their given order.
  const found = wanted
    ? options.filter(({ label: name }) => plainText(name).includes(wanted))
    : options;
  // Also runs for the option that is already chosen, so onChange can receive the value it already
  // has.
  const choose = (next: Value | null) => {
    onChange(next);
    close();
  };
  // "Sin selección" is left out during a search because it isn't a match for anything. The note
  // gets what the cut left over: 2900 of 3000, but -60 when 40 were found, so it has to bear
  // negative counts.
  return (
    <Faded isFaded={isDisabled} style={styles.group}>
      {label ? (
        <Text variant="label" tone="muted" style={styles.label}>
          {label}
        </Text>
      ) : null}
      <Field
        label={label}
        chosen={options.find((option) => option.value === value)?.label}
        placeholder={placeholder}
        disabled={isDisabled}
        onPress={() => setOpen(true)}
      />
      <BottomSheet
        visible={isOpen}
        onClose={close}
        title={label || 'Seleccionar'}
        contentBehindHeader={!hasSearch}
      >
        {hasSearch ? (
          <View style={styles.search}>
            <SearchField
              aria-label="Buscar"
              placeholder="Buscar"
              clearLabel="Borrar búsqueda"
              focusColor={appColor}
              value={search}
              onChangeText={setSearch}
            />
          </View>
        ) : null}
        <SheetScroll style={{ maxHeight: height * 0.6 }} contentContainerStyle={styles.rows}>
          {allowClear && !wanted ? (
            <Row
              label="Sin selección"
              isMuted
              isChosen={value === null || value === undefined}
              onPress={() => choose(null)}
            />
          ) : null}
          {found.length === 0 ? (
            <Text tone="muted">
              {wanted ? 'Nada coincide con la búsqueda.' : 'Todavía no hay nada para elegir.'}
            </Text>
          ) : null}
          {found.slice(0, MOST_SHOWN).map((option) => (
            <Row
              key={option.value}
              label={option.label}
              isChosen={option.value === value}
              onPress={() => choose(option.value)}
            />
          ))}
          <UnlistedNote count={found.length - MOST_SHOWN} />
        </SheetScroll>
      </BottomSheet>
    </Faded>
  );
}

type FieldProps = {
  label?: string;
  /**
   * Undefined means nothing is chosen, which turns the text faint.
   */
  chosen?: string;
  placeholder: string;
  disabled: boolean;
  onPress: () => void;
};

function Field({ label, chosen, placeholder, disabled, onPress }: FieldProps) {
  // The catalog is recognised by its primary control colour. There the border becomes transparent
  // and keeps its width, so the field has the same size in both looks.
  const isCatalog = useAppControlColors().primary === colors.catalogAction;
  // Seen and read out alike, so a screen reader also hears the placeholder when nothing is chosen.
  const text = chosen ?? placeholder;
  const fieldRef = useRef<View>(null);
  // Gets the chosen label and not the text, or the placeholder would pass for a value.
  const refused = useFieldProblem({ label, value: chosen, fieldRef });
  // FieldError carries this id, and the field refers to it only while there is a problem.
  const errorId = useId();
  return (
    <>
      <Pressable
        ref={fieldRef}
        role="button"
        aria-label={label ? `${label}: ${text}` : text}
        aria-describedby={refused && errorId}
        accessibilityHint={refused}
        aria-disabled={disabled}
        disabled={disabled}
        onPress={onPress}
        style={({ pressed }) => [
          styles.field,
          isCatalog && styles.borderless,
          pressed && styles.pressedField,
        ]}
      >
        <Text
          tone={chosen === undefined ? 'faint' : 'default'}
          numberOfLines={2}
          style={styles.grow}
        >
          {text}
        </Text>
        <ChevronsUpDown size={18} color={colors.textFaint} />
      </Pressable>
      <FieldError id={errorId} text={refused} />
    </>
  );
}

type RowProps = { label: string; isChosen: boolean; isMuted?: boolean; onPress: () => void };

/**
 * Used for the options and for "Sin selección", which is muted to set it apart. The chosen row is
 * marked three times, by background, weight and tick, so it doesn't depend on colour alone.
 */
function Row({ label, isChosen, isMuted = false, onPress }: RowProps) {
  const appColor = useAppColor();
  return (
    <Pressable
      role="button"
      aria-label={label}
      aria-selected={isChosen}
      aria-pressed={isChosen}
      onPress={onPress}
      style={({ pressed }) => [
        styles.row,
        isChosen && { backgroundColor: withAlpha(appColor, 0.1) },
        pressed && styles.pressed,
      ]}
    >
      <Text
        tone={isMuted ? 'muted' : 'default'}
        numberOfLines={2}
        style={[styles.grow, isChosen && styles.chosenLabel]}
      >
        {label}
      </Text>
      {isChosen ? <Check size={20} color={appColor} /> : null}
    </Pressable>
  );
}

/** More than a screen shows at once. */
const MANY = 10;
/** Of the goods of a whole shop, people look theirs up: a cheap tablet draws them all for many seconds. */
const MOST_SHOWN = 100;

/**
 * Both texts that use grow take the free width, which pushes the icon after them to the right
 * edge.
 */
const styles = StyleSheet.create({
  search: { paddingHorizontal: space.lg, paddingBottom: space.md },
  group: { gap: space.xs },
  label: { marginLeft: 2 },
  field: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    minHeight: 52,
    paddingHorizontal: space.lg,
    paddingVertical: space.xs,
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.field,
  },
  borderless: { borderColor: 'transparent' },
  pressedField: { backgroundColor: colors.fieldFocus },
  grow: { flex: 1 },
  rows: { gap: space.sm, paddingHorizontal: space.lg, paddingBottom: space.xl },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    minHeight: 52,
    paddingHorizontal: space.lg,
    paddingVertical: space.xs,
    borderRadius: radius.md,
    backgroundColor: SHEET_FIELD,
  },
  chosenLabel: { fontWeight: font.weight.medium },
  pressed: { opacity: 0.8 },
});
