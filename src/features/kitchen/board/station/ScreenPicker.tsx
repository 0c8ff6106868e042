/*
 * Shows the stations as a row of chips and hands the chosen one back as a whole object. With fewer
 * than two there is nothing to choose, so nothing is drawn.
 */
import type { KdsScreen } from '@/domain/kitchen/screens/types';
import { ChipGroup } from '@/ui';
import { colors } from '@/ui/tokens';

type ScreenPickerProps = {
  screens: readonly KdsScreen[];
  /** The id of the station that is shown. */
  value: string;
  onChange: (screen: KdsScreen) => void;
};

export function ScreenPicker({ screens, value, onChange }: ScreenPickerProps) {
  if (screens.length < 2) return null;
  return (
    <ChipGroup
      layout="horizontal"
      value={value}
      options={screens.map(({ id, name }) => ({ value: id, label: name }))}
      inactiveBackground={colors.surfaceAlt}
      onChange={(id) => {
        // A chip knows only its id; one that matches no station is ignored.
        const chosen = screens.find((screen) => screen.id === id);
        if (chosen) onChange(chosen);
      }}
    />
  );
}
