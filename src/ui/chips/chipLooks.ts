import type { TextStyle, ViewStyle } from 'react-native';
import type { AppControlColors } from '../appColor';
import { colors, font, radius, space } from '../tokens';

export type ChipStyle = {
  /** The chips stand apart, or side by side in one track. */
  variant?: 'chips' | 'segmented';
  shape?: 'pill' | 'rounded' | 'square';
  selectionAppearance?: 'filled' | 'outline';
  /** The border of the chips that are not chosen, or of the track. */
  borderWidth?: number;
  borderStyle?: 'solid' | 'dashed' | 'dotted';
  borderColor?: string;
  inactiveBackground?: string;
};

export type ChipLook = { box: ViewStyle; color: string; fontWeight: TextStyle['fontWeight'] };

const CORNERS = { pill: radius.pill, rounded: 14, square: 0 };

export function chipLooks(
  {
    variant = 'chips',
    shape = 'pill',
    selectionAppearance = 'filled',
    borderWidth = 0,
    borderStyle = 'solid',
    borderColor = colors.border,
    inactiveBackground,
  }: ChipStyle,
  controls: AppControlColors,
) {
  const borderRadius = CORNERS[shape];
  const fill = inactiveBackground ?? controls.inactive;
  const isSegmented = variant === 'segmented';
  const isOutlined = selectionAppearance === 'outline';
  const restingBorder = isSegmented ? 0 : borderWidth;
  // Every chip has the widest border of the group, so that none moves when the choice does.
  const edge = { borderStyle, borderWidth: isOutlined ? Math.max(1, borderWidth) : restingBorder };
  const look = (backgroundColor: string, edgeColor: string): ViewStyle => ({
    ...edge,
    borderRadius,
    borderColor: edgeColor,
    backgroundColor,
  });
  const chosen: ChipLook = {
    box: isOutlined ? look(fill, controls.accent) : look(controls.selection, 'transparent'),
    color: isOutlined ? colors.text : controls.onSelection,
    fontWeight: font.weight.bold,
  };
  const resting: ChipLook = {
    box: look(fill, restingBorder > 0 ? borderColor : 'transparent'),
    color: colors.textMuted,
    fontWeight: font.weight.medium,
  };
  const track: ViewStyle = {
    maxWidth: '100%',
    padding: space.xs,
    borderRadius,
    borderWidth,
    borderColor,
    backgroundColor: fill,
  };
  return { chosen, resting, track: isSegmented ? track : null };
}
