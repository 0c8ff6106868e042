import { StyleSheet } from 'react-native';
import { SubAppHeader } from '@/shell/header/SubAppHeader';
import { Screen } from '@/ui';
import { space } from '@/ui/tokens';
import { PrintQueueBody } from './PrintQueueBody';

export const PrintQueuePage = () => (
  <Screen
    header={<SubAppHeader title="Cola de impresión" description="Últimos trabajos" />}
    contentStyle={styles.content}
  >
    <PrintQueueBody />
  </Screen>
);

const styles = StyleSheet.create({
  content: { width: '100%', maxWidth: 760, alignSelf: 'center', gap: space.md },
});
