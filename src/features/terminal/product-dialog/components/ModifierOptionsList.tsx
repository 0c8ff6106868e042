/*
 * Lists the options of one group, with a search field for long lists, and picks the kind of row
 * for each option. Ingredient groups get removal rows, groups with several units of an option get
 * a stepper, and the rest get a simple choice. Quantities are read from the chooser, and taps
 * return to it through `toggle` or `step`. The search only narrows what is shown: a chosen option
 * that is filtered out stays chosen and still counts towards the limit.
 */
import { Fragment, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import {
  groupUnits,
  isMultiStepper,
  isSingleSelect,
} from '@/domain/catalog/modifier-selection/groupRules';
import { poolInfoForGroup, uniformDelta } from '@/domain/catalog/modifier-selection/groupTexts';
import type { EffectiveModifierGroup } from '@/domain/catalog/modifier-selection/types';
import type { ModifierOption } from '@/domain/catalog/modifiers/types';
import { RowSeparator, SearchField, Text, useAppColor } from '@/ui';
import { space } from '@/ui/tokens';
import { freeUnitsByOption, INCLUDED, optionPriceText } from '../modifierGroupTexts';
import type { ModifierChooser } from '../useModifierSelection';
import { ChoiceRow, CountedRow, RemovalRow } from './OptionRow';

/** A list of more is searched. */
const FEW_OPTIONS = 8;

type ModifierOptionsListProps = { group: EffectiveModifierGroup; chooser: ModifierChooser };

export function ModifierOptionsList({ group, chooser }: ModifierOptionsListProps) {
  // Lives as long as the list is mounted, so folding the group drops the search.
  const [text, setText] = useState('');
  const appColor = useAppColor();
  // Trimmed and in lower case like the names below, so " QUE" finds "Queso". An empty query is
  // part of every name and leaves the list whole.
  const query = text.trim().toLocaleLowerCase();
  const found = group.options.filter(({ name }) => name.toLocaleLowerCase().includes(query));
  return (
    <View>
      {group.options.length > FEW_OPTIONS ? (
        <View style={styles.search}>
          <SearchField
            accessibilityLabel={`Buscar en ${group.name}`}
            placeholder="Buscar opción"
            clearLabel="Limpiar búsqueda"
            focusColor={appColor}
            value={text}
            onChangeText={setText}
          />
        </View>
      ) : null}
      {found.map((option) => (
        <Fragment key={option.id}>
          <RowSeparator inset={0} />
          <OptionRow group={group} option={option} chooser={chooser} />
        </Fragment>
      ))}
      {found.length === 0 ? (
        <Text variant="caption" tone="muted" aria-live="polite" style={styles.nothing}>
          {group.options.length > 0
            ? 'No hay opciones con ese nombre.'
            : 'Ninguna opción está activa. Se activan en Catálogo › Extras y Opcionales.'}
        </Text>
      ) : null}
    </View>
  );
}

type OptionRowProps = ModifierOptionsListProps & { option: ModifierOption };

function OptionRow({ group, option, chooser }: OptionRowProps) {
  const { id, name, priceDelta } = option;
  const choices = chooser.selection[group.groupId] ?? [];
  // An option that is not among the choices has a quantity of 0.
  const qty = choices.find(({ optionId }) => optionId === id)?.qty ?? 0;
  const toggle = () => chooser.toggle(group, id);
  if (group.ingredientMode) return <RemovalRow name={name} isChosen={qty > 0} onPress={toggle} />;

  const price = optionPriceText(priceDelta, qty, freeUnitsByOption(group, choices)[id]);
  // Units are counted over the whole group: with a `maxSelect` of 3, quantities of 2 and 1 leave
  // no room. In a full group the choice rows disable only what is not taken, so a chosen option
  // can still be given back. Single choice is exempt, so a tap on another option still reaches
  // `toggle`.
  const hasRoom = groupUnits(choices) < group.maxSelect;
  if (!isMultiStepper(group)) {
    return (
      <ChoiceRow
        name={name}
        isChosen={qty > 0}
        price={price}
        disabled={!hasRoom && qty === 0 && !isSingleSelect(group)}
        onPress={toggle}
      />
    );
  }
  // The price of one unit is put on the row only when `uniformDelta` gives null. An included
  // option says so in either case.
  const priceOfOne = uniformDelta(group) === null ? `${price} c/u` : undefined;
  // Plus needs room in the group and credit left in its pool. Minus is not held back by either.
  const { creditFull } = poolInfoForGroup(group, chooser.creditsByPool, chooser.unitsByPool);
  return (
    <CountedRow
      name={name}
      qty={qty}
      price={price === INCLUDED ? price : priceOfOne}
      canPlus={hasRoom && !creditFull}
      onStep={(delta) => chooser.step(group, id, delta)}
    />
  );
}

const styles = StyleSheet.create({
  search: { paddingHorizontal: space.md, paddingBottom: space.md },
  nothing: { padding: space.lg, textAlign: 'center' },
});
