/*
 * Lays out the templates as a sideways row of small pictures, one of which is selected. The choice
 * lives with the caller: a press only reports the template's id, and the new `selected` value then
 * moves the highlight.
 */
import { StyleSheet, View } from 'react-native';
import { PressableScale, Text } from '@/ui';
import { SidewaysChips } from '@/ui/chips/SidewaysChips';
import { colors, font, radius, space, withAlpha } from '@/ui/tokens';
import { TEMPLATE_PREVIEWS, type TemplatePreview } from '../templatePreviews';
import { StorePicture } from './StorePicture';

type TemplatePreviewOptionsProps = {
  selected: TemplatePreview['id'];
  onSelect: (template: TemplatePreview['id']) => void;
};

/**
 * Only the selected tile gets an `onLayout`, which hands its position to the row through
 * `onPlace`. The plain View around the button is what gets measured, and as a direct child its x
 * counts from the start of the row's content.
 */
export const TemplatePreviewOptions = ({ selected, onSelect }: TemplatePreviewOptionsProps) => (
  <SidewaysChips hasChoice>
    {(onPlace) =>
      TEMPLATE_PREVIEWS.map(({ id, label, source }) => (
        <View
          key={id}
          onLayout={id === selected ? ({ nativeEvent }) => onPlace(nativeEvent.layout) : undefined}
        >
          <PressableScale
            role="button"
            aria-label={`Previsualizar plantilla ${label}`}
            aria-pressed={id === selected}
            aria-selected={id === selected}
            onPress={() => onSelect(id)}
            style={[styles.tile, id === selected && styles.selected]}
          >
            <StorePicture source={source} style={styles.picture} />
            <Text variant="caption" numberOfLines={1} style={styles.label}>
              {label}
            </Text>
          </PressableScale>
        </View>
      ))
    }
  </SidewaysChips>
);

/**
 * The picture's height is fixed at 120 and its width follows from the 39:92 shape, about 51, so
 * the 104-wide tile centres it.
 */
const styles = StyleSheet.create({
  tile: {
    width: 104,
    alignItems: 'center',
    gap: space.xs,
    padding: space.sm,
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: colors.border,
  },
  selected: { borderColor: colors.accent, backgroundColor: withAlpha(colors.accent, 0.12) },
  picture: { height: 120, borderRadius: 4 },
  label: { fontWeight: font.weight.bold },
});
