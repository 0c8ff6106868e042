/*
 * Renders a vertical stack of demo groups for the controls that pick something: chips, selects,
 * picker sheets, switches and colour fields. The groups keep their state in local hooks, so a
 * choice made in one group does not reach another and is gone once the section unmounts. Inside a
 * group, several variants are often fed the same value and setter, so changing one moves its
 * siblings and makes them easy to compare. Sample data sits in module constants, and the saves
 * behind the auto-saving switches are timers that resolve or reject without storing anything.
 */
import Bike from 'lucide-react-native/icons/bike';
import LayoutGrid from 'lucide-react-native/icons/layout-grid';
import ShoppingBag from 'lucide-react-native/icons/shopping-bag';
import Tag from 'lucide-react-native/icons/tag';
import Utensils from 'lucide-react-native/icons/utensils';
import { useState } from 'react';
import { View } from 'react-native';
import {
  AutoSaveSwitchRow,
  CategoryChips,
  Chip,
  ChipGroup,
  ChipRow,
  ChoiceGroup,
  ColorField,
  ColorFilterChips,
  IconTile,
  Select,
  SwitchRow,
  useAppColor,
} from '@/ui';
import { PickerField } from '../select/PickerField';
import { PickerRow } from '../select/PickerRow';
import { PickerSheet } from '../select/PickerSheet';
import { colors, space } from '../tokens';
import { Group } from './Group';

/**
 * The ids and names are also used as literals further down: 'beer' in CategoryBars, 'juice' in
 * FilterRows and the name 'Jugos' in Pickers, so a rename has to be made there too. The last entry
 * has no color, which leaves the field optional for whoever reads the list.
 */
const CATEGORIES = [
  { id: 'coffee', name: 'Cafetería', color: '#F97316' },
  { id: 'sandwich', name: 'Sándwiches y completos', color: '#EF4444' },
  { id: 'cake', name: 'Pastelería', color: '#EC4899' },
  { id: 'juice', name: 'Jugos', color: '#22C55E' },
  { id: 'beer', name: 'Cervezas', color: '#EAB308' },
  { id: 'other', name: 'Otros' },
];

/**
 * ChipGroups starts on 'table', so that value has to stay in this list for a chip to match the
 * initial state.
 */
const SERVICES = [
  { value: 'table', label: 'Mesa', icon: Utensils },
  { value: 'takeaway', label: 'Para llevar', icon: ShoppingBag },
  { value: 'delivery', label: 'Delivery', icon: Bike },
];

/**
 * The label doubles as the value, so labels must be unique, and 'Mediano' has to keep its exact
 * spelling because ChipGroups passes it as defaultValue.
 */
const SIZES = ['Chico', 'Mediano', 'Grande', 'Familiar para compartir entre seis'].map((label) => ({
  value: label,
  label,
}));

export function ChoiceSection() {
  return (
    <View style={{ gap: space.xxl }}>
      <CategoryBars />
      <FilterRows />
      <Chips />
      <ChipGroups />
      <Selects />
      <Pickers />
      <Switches />
      <Colors />
    </View>
  );
}

/**
 * Shows one selection through three category bars. The second bar's picker callback opens nothing
 * here; it selects 'beer' directly, so the effect of the button is visible in all three.
 */
function CategoryBars() {
  const appColor = useAppColor();
  // Null means that no category is chosen, and the third bar turns that same null into
  // frequentsActive.
  const [active, setActive] = useState<string | null>(null);
  // Spread into each bar, so they share one active id and one setter: picking 'cake' in any of
  // them changes activeId for the other two as well.
  const bar = { categories: CATEGORIES, activeId: active, color: appColor, onSelect: setActive };
  return (
    <Group title="Categorías">
      <CategoryChips {...bar} />
      <CategoryChips {...bar} onOpenPicker={() => setActive('beer')} edgeInset={0} />
      <CategoryChips {...bar} frequentsActive={active === null} />
    </Group>
  );
}

/**
 * Feeds the same items and selection to four looks of ColorFilterChips, so a tap on one is
 * reflected in the props of the rest.
 */
function FilterRows() {
  const appColor = useAppColor();
  const [active, setActive] = useState<string | null>('juice');
  const row = {
    activeId: active,
    onSelect: setActive,
    edgeInset: 0,
    items: [
      { id: null, label: 'Todos', color: appColor, icon: LayoutGrid, count: 42 },
      ...CATEGORIES.map(({ id, name, color = colors.info }, index) => ({
        id,
        label: name,
        color,
        icon: Tag,
        count: index * 3,
      })),
    ],
  };
  return (
    <Group title="Filtros con color">
      <ColorFilterChips {...row} />
      <ColorFilterChips {...row} compact />
      <ColorFilterChips {...row} appearance="tabs" />
      <ColorFilterChips {...row} inactive />
    </Group>
  );
}

/**
 * The label serves as key, text and identity of a chip, so two equal labels would both become
 * active. Badges come from the position, with the second forced to zero: 0, 0, 8, 12 and 16.
 */
function Chips() {
  const [active, setActive] = useState('Hoy');
  const chips = ['Hoy', 'Esta semana', 'Pendientes de aprobación', 'Anuladas', 'Con descuento'];
  return (
    <Group title="Fichas">
      <ChipRow bg={colors.bg}>
        {chips.map((label, index) => (
          <Chip
            key={label}
            label={label}
            active={label === active}
            badge={index === 1 ? 0 : index * 4}
            onPress={() => setActive(label)}
          />
        ))}
      </ChipRow>
    </Group>
  );
}

/**
 * Compares controlled and uncontrolled use. The groups that spread services share one value held
 * here, while those that spread sizes get only a defaultValue and a handler that does nothing, so
 * this component never learns what is picked in them.
 */
function ChipGroups() {
  const [service, setService] = useState('table');
  const services = { options: SERVICES, value: service, onChange: setService };
  const sizes = { options: SIZES, defaultValue: 'Mediano', onChange: () => undefined };
  return (
    <Group title="Grupos de fichas">
      <ChipGroup {...services} label="Servicio" />
      <ChipGroup {...services} label="Con cambio" collapseOnSelect initialExpanded={false} />
      <ChipGroup {...sizes} label="En una línea que corre" scroll />
      <ChipGroup {...sizes} label="En una fila" layout="row" shape="rounded" />
      <ChipGroup
        {...sizes}
        label="En columna, con borde"
        layout="vertical"
        shape="rounded"
        selectionAppearance="outline"
        borderWidth={1}
        borderStyle="dashed"
      />
      <ChipGroup {...services} label="Segmentos" variant="segmented" align="center" />
      <ChipGroup {...sizes} label="Sin permiso para cambiar" disabled align="end" />
    </Group>
  );
}

function Selects() {
  // Null stands for no city yet, and the state type has to admit it because the same setter serves
  // a select with allowClear.
  const [city, setCity] = useState<string | null>(null);
  const [printer, setPrinter] = useState('kitchen');
  // City names are both value and label, so the fixed "Santiago" of the disabled select must match
  // an entry here exactly.
  const cities = ['Santiago', 'Valparaíso', 'Concepción', 'San José de Maipo y alrededores'];
  const options = cities.map((label) => ({ value: label, label }));
  return (
    <Group title="Selección">
      <Select label="Ciudad" value={city} options={options} onChange={setCity} allowClear />
      <Select label="Zona" value="Santiago" options={options} onChange={setCity} disabled />
      <ChoiceGroup
        label="Dónde sale la comanda"
        value={printer}
        onChange={setPrinter}
        options={[
          { value: 'kitchen', label: 'Cocina', hint: 'Cada estación imprime lo suyo' },
          { value: 'till', label: 'Caja' },
          {
            value: 'none',
            label: 'No imprimir',
            hint: 'La cocina trabaja con la pantalla y nadie tiene que cortar ni llevar papel',
          },
        ]}
      />
      <ChoiceGroup
        value="a"
        options={[{ value: 'a', label: 'Sin permiso para cambiar' }]}
        onChange={() => undefined}
        disabled
      />
    </Group>
  );
}

/**
 * The field opens the sheet, the sheet asks rowsFor for the rows that fit its query, and a row
 * writes the choice back to the field. Both sides of the comparison are lowercased, so "ERV" finds
 * "Cervezas", and an empty query keeps all six categories because each string includes the empty
 * one.
 */
function Pickers() {
  const appColor = useAppColor();
  const [isOpen, setOpen] = useState(false);
  // Holds the category's name and not its id, since the field prints it as it is. A row is marked
  // as selected by comparing names, so these must stay unique.
  const [chosen, setChosen] = useState('Jugos');
  const tile = <IconTile icon={Tag} tint={appColor} size={30} />;
  return (
    <Group title="Uno de muchos">
      <PickerField
        name="Categoría"
        text={chosen}
        isEmpty={false}
        tile={tile}
        onPress={() => setOpen(true)}
      />
      <PickerSheet
        visible={isOpen}
        onClose={() => setOpen(false)}
        title="Categorías"
        searchLabel="Buscar categoría"
        noneLabel="Sin categorías"
        color={appColor}
        rowsFor={(query) =>
          CATEGORIES.filter(({ name }) => name.toLowerCase().includes(query.toLowerCase())).map(
            ({ id, name }, index) => (
              <PickerRow
                key={id}
                leading={tile}
                title={name}
                subtitle={`${index * 3} productos`}
                tint={appColor}
                isSelected={name === chosen}
                hasTick
                onPress={() => {
                  // Choosing also has to close the sheet by hand, because its visibility comes
                  // from isOpen alone. React batches both updates, so the field's new text and the
                  // closing arrive in one render.
                  setChosen(name);
                  setOpen(false);
                }}
              />
            ),
          )
        }
      />
    </Group>
  );
}

/**
 * Imitates a save that takes a moment: the promise resolves to the given flag and never rejects.
 * True and false are both normal answers; a thrown error is the business of fail.
 */
const later = (isSaved: boolean) =>
  new Promise<boolean>((resolve) => {
    setTimeout(() => resolve(isSaved), 1200);
  });

/**
 * Covers the third outcome of a save, a rejected promise. The flag handed to later is discarded,
 * as only its delay matters.
 */
const fail = async () => {
  // Waiting first makes the rejection arrive after 1.2 seconds, so the row has a pending phase
  // before the error, as it does with the other saves.
  await later(false);
  throw new Error('offline');
};

function Switches() {
  // One flag drives two opposite rows. The second shows !isOn and negates again on the way back,
  // so turning it on calls setOn(false) and turns the first one off.
  const [isOn, setOn] = useState(true);
  const [isOpen, setOpen] = useState(false);
  // Shared by the three auto-saving rows, which therefore move together. They differ in the result
  // of onSave: true, false or a rejection after the same delay. Only the first also passes a
  // confirmation, limited to switching off.
  const saved = { value: isOpen, onValueChange: setOpen };
  return (
    <Group title="Interruptores">
      <SwitchRow label="Imprimir al cobrar" value={isOn} onValueChange={setOn} />
      <SwitchRow
        label="Pedir propina"
        hint="Se sugiere un 10 % antes de pagar, y el cliente puede quitarla o cambiarla"
        value={!isOn}
        onValueChange={(value) => setOn(!value)}
      />
      <SwitchRow label="Sin permiso para cambiar" value onValueChange={setOn} disabled />
      <AutoSaveSwitchRow
        {...saved}
        label="Tienda en línea"
        hint="Pregunta antes de apagar"
        confirmation={{ title: '¿Cerrar la tienda?', message: 'Nadie podrá pedir en línea.' }}
        confirmWhen="disabling"
        onSave={() => later(true)}
      />
      <AutoSaveSwitchRow {...saved} label="El servicio no lo acepta" onSave={() => later(false)} />
      <AutoSaveSwitchRow {...saved} label="Sin conexión" hint="Avisa" onSave={fail} />
    </Group>
  );
}

function Colors() {
  // Only the first field shows this state. The disabled field gets the same setter but a fixed
  // value, so it would not follow a change.
  const [color, setColor] = useState('#10B981');
  const [accent, setAccent] = useState('');
  return (
    <Group title="Colores">
      <ColorField label="Texto" value={color} onChange={setColor} />
      <ColorField
        label="Acento"
        value={accent}
        onChange={setAccent}
        wheel
        fallbackColor={colors.info}
      />
      <ColorField label="Fondo" value="" onChange={setColor} disabled />
    </Group>
  );
}
