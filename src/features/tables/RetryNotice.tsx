/*
 * Stacks a warning callout over a button, both worded by the caller, who also decides what a press
 * does. The button keeps its own width instead of filling the row.
 */
import { StyleSheet, View } from 'react-native';
import { Button, Callout } from '@/ui';
import { space } from '@/ui/tokens';

type RetryNoticeProps = { title: string; description: string; action: string; onPress: () => void };

export const RetryNotice = ({ title, description, action, onPress }: RetryNoticeProps) => (
  <View style={styles.notice}>
    <Callout variant="warning" title={title} description={description} />
    <Button title={action} variant="secondary" size="md" fullWidth={false} onPress={onPress} />
  </View>
);

const styles = StyleSheet.create({ notice: { gap: space.sm } });
