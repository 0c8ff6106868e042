import ChevronLeft from 'lucide-react-native/icons/chevron-left';
import Menu from 'lucide-react-native/icons/menu';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { SCREEN_HEADER_HEIGHT, Text } from '@/ui';
import { ScrollCover } from '@/ui/screen/ScrollCover';
import { usePageTitle } from '@/ui/screen/usePageTitle';
import { colors, font } from '@/ui/tokens';
import { HeaderButton } from './HeaderButton';
import { HeaderRow } from './HeaderRow';
import { SubAppHeaderActions } from './SubAppHeaderActions';
import { SubAppHeaderBell } from './SubAppHeaderBell';
import { SubAppHeaderSearchBar } from './SubAppHeaderSearchBar';
import { useSubAppHeader } from './useSubAppHeader';

export const COMPACT_HEADER_HEIGHT = 64;

const ROW_TOP = 6;
/** The band's height is fixed. */
const TEXT_CAP = 1.15;
const TITLE_LINE = 15;
const DESCRIPTION_LINE = 14;
/** The description's second line ends right above it. */
const FADE = 6;

type SubAppHeaderProps = {
  readonly title: string;
  readonly description?: string;
  /** Stands in place of the app's own buttons; null for none at all. */
  readonly actions?: ReactNode;
  /** For screens with steps of their own: takes the place of going back or opening the menu. */
  readonly onBackPress?: () => void;
  readonly transparentBackdrop?: boolean;
  readonly compact?: boolean;
};

/** Floats over the top of every screen of an app; the kit's `Screen` leaves room for it. */
export function SubAppHeader({
  title,
  description,
  actions,
  onBackPress,
  transparentBackdrop = false,
  compact = false,
}: SubAppHeaderProps) {
  const { top } = useSafeAreaInsets();
  const header = useSubAppHeader();
  usePageTitle(title);
  const height = top + (compact ? COMPACT_HEADER_HEIGHT : SCREEN_HEADER_HEIGHT);
  return (
    <View style={[styles.band, { height }]}>
      {transparentBackdrop ? null : <ScrollCover color={colors.bg} fade={FADE} />}
      {header.isSearchActive ? (
        <SubAppHeaderSearchBar
          top={top + ROW_TOP}
          value={header.searchQuery}
          onChangeText={header.setSearchQuery}
          onClose={header.onBack}
        />
      ) : (
        <HeaderRow top={top + ROW_TOP}>
          <HeaderButton
            icon={onBackPress || header.showBackArrow ? ChevronLeft : Menu}
            label={onBackPress ? 'Volver al paso anterior' : 'Atrás o menú'}
            onPress={onBackPress ?? header.onBack}
          />
          <View style={[styles.titles, description ? styles.described : null]}>
            <Text
              role="heading"
              aria-level={1}
              numberOfLines={2}
              maxFontSizeMultiplier={TEXT_CAP}
              style={styles.title}
            >
              {title}
            </Text>
            {description ? (
              <Text
                variant="caption"
                tone="muted"
                numberOfLines={2}
                maxFontSizeMultiplier={TEXT_CAP}
                style={styles.description}
              >
                {description}
              </Text>
            ) : null}
          </View>
          <SubAppHeaderActions
            actions={actions}
            headerActions={header.headerActions}
            onAction={header.onAction}
          />
          {/* At the end it is in the same place on every screen, however many buttons that has. */}
          <SubAppHeaderBell />
        </HeaderRow>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  band: { width: '100%', pointerEvents: 'box-none' },
  titles: { flex: 1 },
  // As high as one line of each. A second one hangs over, and the title stays where it is on every page.
  described: { height: TITLE_LINE + DESCRIPTION_LINE },
  // The tails of "p" and "y" reach out of their line.
  title: {
    fontSize: 14,
    lineHeight: TITLE_LINE,
    paddingBottom: 1,
    marginBottom: -1,
    fontWeight: font.weight.black,
  },
  description: { fontSize: 12, lineHeight: DESCRIPTION_LINE },
});
