/*
 * Lays out a page with a fixed row of anchor chips above a scroll view that holds one titled block
 * per entry of SECTIONS. Blocks report their vertical offset when they are laid out, and a chip
 * looks up that offset to scroll to its block. A select at the top of the scrolled content changes
 * the colour of the app through a module-level setter instead of props.
 */
import { useRef, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { NAVIGATION_DATA } from '@/core/navigation/navigationData';
import { Chip, ChipRow, Select, Text } from '@/ui';
import { setAppColorFromPath } from '../appColor';
import { colors, space } from '../tokens';
import { BaseSection } from './BaseSection';
import { ChoiceSection } from './ChoiceSection';
import { RecordSection } from './RecordSection';
import { SheetSection } from './SheetSection';

/**
 * An entry yields both a chip and a block. The title is the React key and also the key of the
 * stored offset, so it must be unique.
 */
const SECTIONS = [
  { title: 'Base', Section: BaseSection },
  { title: 'Elección', Section: ChoiceSection },
  { title: 'Registros', Section: RecordSection },
  { title: 'Hojas y avisos', Section: SheetSection },
];

/** Every element of the kit side by side, for the eyes of its developers. */
export function GalleryPage() {
  const insets = useSafeAreaInsets();
  const scrollView = useRef<ScrollView>(null);
  // Offsets live in a ref because they are read only on a tap; keeping them in state would render
  // the page again with each layout event.
  const places = useRef(new Map<string, number>());
  // The stored y is relative to the scroll view's content container, the direct parent of the
  // blocks, so it can be used as a scroll target unchanged. Wrapping the blocks in another view
  // would break that.
  const jumpTo = (title: string) => scrollView.current?.scrollTo({ y: places.current.get(title) });
  return (
    <View style={[styles.page, { paddingTop: insets.top }]}>
      <View style={styles.anchors}>
        <ChipRow bg={colors.bg}>
          {SECTIONS.map(({ title }) => (
            <Chip key={title} label={title} active={false} onPress={() => jumpTo(title)} />
          ))}
        </ChipRow>
      </View>
      <ScrollView ref={scrollView} contentContainerStyle={styles.sections}>
        <AppColorSelect />
        {SECTIONS.map(({ title, Section }) => (
          <View
            key={title}
            style={styles.section}
            onLayout={({ nativeEvent }) => places.current.set(title, nativeEvent.layout.y)}
          >
            <Text variant="heading" role="heading">
              {title}
            </Text>
            <Section />
          </View>
        ))}
      </ScrollView>
    </View>
  );
}

/** The controls take the colour of the app that they stand in, and the catalogue has a set of its own. */
function AppColorSelect() {
  const [path, setPath] = useState<string | null>(null);
  return (
    <Select
      label="Color de la app"
      value={path}
      options={NAVIGATION_DATA.map(({ basePath, label }) => ({ value: basePath, label }))}
      onChange={(next) => {
        setPath(next);
        // Clearing the select yields null, but the setter is given a path, so null becomes the
        // root path.
        setAppColorFromPath(next ?? '/');
      }}
      allowClear
    />
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: colors.bg },
  anchors: { paddingHorizontal: space.lg, paddingVertical: space.sm },
  sections: {
    width: '100%',
    maxWidth: 960,
    alignSelf: 'center',
    gap: 48,
    padding: space.lg,
    paddingBottom: 96,
  },
  section: { gap: space.xl },
});
