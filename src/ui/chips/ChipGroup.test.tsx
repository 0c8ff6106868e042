/*
 * Checks who holds the choice of a `ChipGroup`, when the group collapses and what a disabled one
 * still allows. The helpers read the screen through roles and accessibility labels, so they see
 * the group as a screen reader would.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { ChipGroup, type ChipGroupProps } from './ChipGroup';

const SIZES = [
  { value: 's', label: 'Chico' },
  { value: 'm', label: 'Mediano' },
  { value: 'l', label: 'Grande' },
];

/**
 * `props` comes last and can replace the defaults, even `onChange`; the mock that is returned
 * would then see no calls.
 */
const renderGroup = (props: Partial<ChipGroupProps<string>>) => {
  const onChange = jest.fn();
  render(<ChipGroup label="Tamaño" options={SIZES} onChange={onChange} {...props} />);
  return onChange;
};
/**
 * Lists the change button too, as it has the same role as the chips.
 */
const names = () => screen.getAllByRole('button').map(({ props }) => props.accessibilityLabel);
/**
 * Uses `queryAll`, which gives an empty list where `getAll` would throw, since having no choice is
 * a valid result.
 */
const chosen = () =>
  screen.queryAllByRole('button', { selected: true }).map(({ props }) => props.accessibilityLabel);
const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));

test('a group without a value remembers the choice, and pressing it again does not clear it', () => {
  const onChange = renderGroup({ defaultValue: 's' });
  press('Grande');
  press('Grande');
  expect(chosen()).toEqual(['Grande']);
  // The second press is reported as well, although it changes nothing.
  expect(onChange.mock.calls).toEqual([['l'], ['l']]);
});

test('a group whose owner ignores the choice keeps showing the old one', () => {
  // Null still counts as a given value, so the press is reported but not remembered.
  renderGroup({ value: null });
  press('Grande');
  expect(chosen()).toEqual([]);
});

test('a collapsing group shows the choice and a way to change it', () => {
  renderGroup({ defaultValue: 'm', collapseOnSelect: true, initialExpanded: false });
  expect(names()).toEqual(['Mediano', 'Cambiar Tamaño']);
  press('Cambiar Tamaño');
  expect(names()).toEqual(['Chico', 'Mediano', 'Grande']);
  // Choosing closes the group again, now around the new choice.
  press('Chico');
  expect(names()).toEqual(['Chico', 'Cambiar Tamaño']);
});

test('a collapsing group without a known choice shows every option', () => {
  // 'xl' is not among `SIZES`. Collapsing around it would leave no chip to show.
  renderGroup({ value: 'xl', collapseOnSelect: true, initialExpanded: false });
  expect(names()).toEqual(['Chico', 'Mediano', 'Grande']);
});

test('a disabled group offers no change', () => {
  const onChange = renderGroup({
    value: 'm',
    collapseOnSelect: true,
    initialExpanded: false,
    disabled: true,
  });
  // The chosen chip stays visible but takes no press, and the change button is gone.
  press('Mediano');
  expect(names()).toEqual(['Mediano']);
  expect(onChange).not.toHaveBeenCalled();
});
