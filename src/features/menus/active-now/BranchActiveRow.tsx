/*
 * Draws the menu that applies at one branch as an icon, a headline and, where there is more to
 * say, a caption. A hook in the same file asks for the menu and turns the state of the query into
 * texts and colours, so the component only lays them out.
 */
import BookDashed from 'lucide-react-native/icons/book-dashed';
import BookOpen from 'lucide-react-native/icons/book-open';
import CloudOff from 'lucide-react-native/icons/cloud-off';
import { StyleSheet, View } from 'react-native';
import { useActiveMenu } from '@/domain/catalog/menus/menuQueries';
import { IconTile, Text } from '@/ui';
import { colors, font, space } from '@/ui/tokens';

type BranchActiveRowProps = {
  branchId: string;
  branchName: string;
  tone: string;
  showBranch: boolean;
};

export function BranchActiveRow({ branchId, branchName, tone, showBranch }: BranchActiveRowProps) {
  const { icon, color, text, textStyle, caption } = useRowLook(branchId, tone);
  return (
    <View style={styles.row}>
      <IconTile icon={icon} tint={color} size={36} />
      <View style={styles.texts}>
        {showBranch ? (
          <Text variant="caption" numberOfLines={1} style={styles.branch}>
            {branchName}
          </Text>
        ) : null}
        <Text numberOfLines={1} style={textStyle}>
          {text}
        </Text>
        {caption ? (
          <Text variant="caption" tone="muted">
            {caption}
          </Text>
        ) : null}
      </View>
    </View>
  );
}

/**
 * Picks one of four looks, tested in the order failure, menu, loading, none. "Catálogo completo"
 * is a statement about what is sold, so it may come only after a failure and a pending answer are
 * ruled out; in both cases `menu` can be missing too.
 */
function useRowLook(branchId: string, tone: string) {
  const { data: menu, isError, isLoading } = useActiveMenu(branchId);
  // Tested before the data, because a failed refetch can leave the previous menu in the cache, and
  // that would be shown as current.
  if (isError) {
    return {
      icon: CloudOff,
      color: colors.warning,
      text: 'No se pudo consultar',
      textStyle: styles.failure,
      caption: 'No sabemos qué menú rige acá ahora mismo',
    };
  }
  if (menu) return { icon: BookOpen, color: tone, text: menu.name, textStyle: styles.menu };
  // Loading and "no menu" share icon and colours, so only the texts change when the answer is that
  // there is none.
  const noMenu = { icon: BookDashed, color: colors.textFaint, textStyle: styles.noMenu };
  if (isLoading) return { ...noMenu, text: '…' };
  return { ...noMenu, text: 'Catálogo completo', caption: 'Sin menú programado ahora' };
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.md, padding: space.md },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  branch: { color: colors.textFaint },
  menu: { fontWeight: font.weight.medium },
  noMenu: { color: colors.textMuted },
  failure: { color: colors.warning },
});
