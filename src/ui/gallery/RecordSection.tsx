/*
 * Renders a vertical stack of demo groups for working with records: quantities, search and text
 * fields, day toggles, rows with buttons, form endings, codes, a PIN keypad and surfaces. Groups
 * that need to react hold their own state, and the rest pass fixed props. No group loads or saves
 * anything: removing a guest, loading more and submitting a PIN only change local state, and the
 * remaining buttons get a shared handler that does nothing.
 */
import Copy from 'lucide-react-native/icons/copy';
import { type ReactNode, useState } from 'react';
import { View } from 'react-native';
import type { Failure } from '@/core/errors/failure';
import {
  Button,
  Callout,
  CancelFormButton,
  Card,
  CodeBox,
  ContactButtons,
  DeleteRecordButton,
  FailureNote,
  FieldPair,
  FieldWithButton,
  Glass,
  IconButton,
  ListRow,
  ListSearchField,
  MoneyTextField,
  PinKeypad,
  PressableScale,
  QuantityField,
  RecordActions,
  RemoveButton,
  SearchField,
  Skeleton,
  SkeletonList,
  Spinner,
  Stepper,
  Text,
  TextField,
  TitledGroup,
  ToggleChips,
  useAppColor,
  WhatsAppIcon,
} from '@/ui';
import { ChangeChoiceButton } from '../chips/ChangeChoiceButton';
import { LoadMore } from '../list/LoadMore';
import { SettlingRows } from '../list/SettlingRows';
import { ScannableCode } from '../share/ScannableCode';
import { FittingText } from '../text/FittingText';
import { colors, radius, space } from '../tokens';
import { Picture } from '../visuals/Picture';
import { Group } from './Group';

/**
 * Shared handler for controls whose press has no effect here. Being a module constant, it keeps
 * the same identity between renders.
 */
const ignore = () => undefined;

export function RecordSection() {
  return (
    <View style={{ gap: space.xxl }}>
      <Quantities />
      <FieldsTogether />
      <Days />
      <Rows />
      <FormEnds />
      <Codes />
      <Pin />
      <Surfaces />
    </View>
  );
}

/**
 * Lays its children side by side and wraps them on narrow screens, so samples of different sizes
 * stay in view.
 */
const Row = ({ children }: { children: ReactNode }) => (
  <View style={{ flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.md }}>
    {children}
  </View>
);

function Quantities() {
  // Quantities are kept as the typed text, not as numbers, so a half-written "1." is not rewritten
  // while someone is still typing.
  const [kilos, setKilos] = useState('1.25');
  const [pieces, setPieces] = useState('12');
  // A number, unlike the text above, because the stepper reports a change and not a new value: a
  // delta of -1 turns 2 into 1. The sum is not clamped here; the lower bound is handed to the
  // stepper as least.
  const [people, setPeople] = useState(2);
  return (
    <Group title="Cantidades">
      <FieldPair>
        <QuantityField label="Palta (kg)" unit="kg" value={kilos} onChangeText={setKilos} />
        <QuantityField label="Huevos" unit="un" value={pieces} onChangeText={setPieces} />
      </FieldPair>
      <Stepper value={people} least={1} onStep={(delta) => setPeople(people + delta)} />
    </Group>
  );
}

function FieldsTogether() {
  const appColor = useAppColor();
  // Both search fields read and write this query, so typing in one fills the other.
  const [query, setQuery] = useState('Barros');
  const [price, setPrice] = useState('7900');
  return (
    <Group title="Campos juntos">
      <SearchField
        focusColor={appColor}
        placeholder="Buscar producto"
        accessibilityLabel="Buscar producto"
        clearLabel="Borrar búsqueda"
        value={query}
        onChangeText={setQuery}
      />
      <ListSearchField label="Buscar producto en la lista" text={query} onChange={setQuery} />
      <FieldPair>
        <TextField label="Código" defaultValue="7801234" />
        <MoneyTextField label="Precio" value={price} onChangeText={setPrice} />
      </FieldPair>
      <FieldWithButton>
        <TextField label="Cupón" placeholder="VERANO" />
        <Button title="Aplicar" fullWidth={false} />
      </FieldWithButton>
    </Group>
  );
}

/**
 * The label is also the value, so the days that Days selects at the start must be spelled as they
 * are here.
 */
const DAYS = ['Lunes', 'Martes', 'Miércoles', 'Jueves', 'Viernes', 'Sábado', 'Domingo'].map(
  (label) => ({ value: label, label }),
);

function Days() {
  // Keeps the chosen days in the order they were tapped, not in week order. From Lunes and
  // Viernes, tapping Martes gives Lunes, Viernes, Martes, and tapping Lunes then leaves Viernes,
  // Martes. Each toggle builds a new array, as React would skip an update that returned the same
  // one.
  const [days, setDays] = useState(['Lunes', 'Viernes']);
  return (
    <Group title="Varios de una lista">
      <ToggleChips
        label="Días"
        options={DAYS}
        values={days}
        onToggle={(day) =>
          setDays(days.includes(day) ? days.filter((one) => one !== day) : [...days, day])
        }
      />
    </Group>
  );
}

/**
 * Serves as the initial list and as the full set to go back to. Names are used as keys and to
 * decide which row to remove, so they must be unique.
 */
const GUESTS = ['Carla Núñez', 'Juan Pérez', 'Maximiliano Fernández-Echeverría del Solar'];

/**
 * Removing a guest and loading more form a loop. With all three present, hasNextPage is false;
 * after one is removed, 2 < 3 makes it true, and fetching puts the whole list back in its original
 * order.
 */
function Rows() {
  const [guests, setGuests] = useState(GUESTS);
  return (
    <Group title="Filas con botones">
      <Card>
        <SettlingRows order={guests}>
          {guests.map((name) => (
            <View key={name} style={{ flexDirection: 'row', alignItems: 'center' }}>
              <View style={{ flex: 1 }}>
                <ListRow title={name} subtitle="Mesa 4, a las 21:00" />
              </View>
              <ContactButtons phone="+56 9 8765 4321" />
              <IconButton icon={Copy} label={`Copiar a ${name}`} onPress={ignore} />
              <RemoveButton
                label={`Quitar a ${name}`}
                onPress={() => setGuests(guests.filter((other) => other !== name))}
              />
            </View>
          ))}
        </SettlingRows>
      </Card>
      <LoadMore
        errorLabel="No se pudieron cargar más reservas."
        pages={{
          hasNextPage: guests.length < GUESTS.length,
          isFetching: false,
          isFetchingNextPage: false,
          isFetchNextPageError: false,
          // Restores everything at once, however many rows were removed. It is async so that the
          // caller gets a promise, as from a real fetch.
          fetchNextPage: async () => setGuests(GUESTS),
        }}
      />
    </Group>
  );
}

/**
 * A failure with all its parts filled in, for the end of the form. Surfaces borrows its title as
 * sample text for FittingText, so changing it alters both groups.
 */
const FAILURE: Failure = {
  title: 'No se guardó la mesa',
  description: 'Ya hay otra con ese número.',
  action: { label: 'Ver la otra', onPress: ignore },
};

function FormEnds() {
  // A resting form with a failure to show. The separate delete button spreads this object and then
  // sets isDeleting to true; the override has to come after the spread to win.
  const form = {
    failure: FAILURE,
    isPending: false,
    isDeleting: false,
    submit: ignore,
    remove: ignore,
  };
  const deletion = { title: 'Eliminar mesa', message: 'Sus reservas quedan sin mesa.' };
  return (
    <Group title="El final de un formulario">
      <RecordActions submitLabel="Guardar mesa" form={form} deletion={deletion}>
        <CancelFormButton onPress={ignore} />
      </RecordActions>
      <FailureNote failure={{ title: 'Sin conexión' }} />
      <DeleteRecordButton deletion={deletion} form={{ ...form, isDeleting: true }} />
    </Group>
  );
}

function Codes() {
  return (
    <Group title="Códigos">
      <ScannableCode label="Código de la carta" value="https://example.cl/carta" size={140} />
      <CodeBox text="kova_live_8f2c41d07be94a6c" />
    </Group>
  );
}

/**
 * Shows the refused state: any submitted code sets the error, whatever its digits, and cancelling
 * clears it again. No code is compared, so there is no successful path.
 */
function Pin() {
  const [error, setError] = useState<string | null>(null);
  return (
    <Group title="Código personal">
      <PinKeypad
        title="Autorizar descuento"
        subtitle="Pedile el código a un encargado"
        minLength={4}
        maxLength={6}
        confirmLabel="Autorizar"
        error={error}
        onSubmit={() => setError('El código no es correcto.')}
        onCancel={() => setError(null)}
      />
    </Group>
  );
}

function Surfaces() {
  // One size for all the tiles, so that the surfaces can be compared. PressableScale adds its
  // background through a style array, which leaves this shared object unchanged.
  const tile = { width: 96, height: 64, borderRadius: radius.md, padding: space.sm };
  return (
    <Group title="Superficies y esperas">
      <Row>
        <Glass style={tile}>
          <Text variant="caption">Vidrio</Text>
        </Glass>
        <PressableScale role="button" style={[tile, { backgroundColor: colors.surfaceAlt }]}>
          <Text variant="caption">Se achica al tocar</Text>
        </PressableScale>
        <Picture url={null} style={tile} fallback={<Text tone="muted">Sin foto</Text>} />
        <View style={tile}>
          <FittingText>{FAILURE.title}</FittingText>
        </View>
        <ChangeChoiceButton label="Cambiar la categoría" onPress={ignore} />
        <WhatsAppIcon size={28} />
      </Row>
      <TitledGroup title="Lo que va junto">
        <Callout variant="info" title="Lleva su nombre encima" />
      </TitledGroup>
      <Skeleton width="60%" />
      <SkeletonList rows={2} />
      <Spinner />
    </Group>
  );
}
