import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { FittingText } from '../text/FittingText';
import { Text } from '../text/Text';
import { font, space } from '../tokens';
import type { Toast } from './toasts';

export type ToldToast = {
  item: Toast;
  /** Where something has to stay in sight: good news is told by its title alone. */
  isBrief: boolean;
  isOneLine: boolean;
};

type ToastTextsProps = ToldToast & {
  /** What the notice offers. */
  children: ReactNode;
};

export function ToastTexts({ item, isBrief, isOneLine, children }: ToastTextsProps) {
  if (isOneLine) {
    return (
      <View style={[styles.texts, styles.oneLine]}>
        {/* One line on a narrow phone, too. Only large letters need a second one, which a sheet's head has no room for. */}
        <Text numberOfLines={item.isRead ? 1 : 2} style={styles.inOneLine}>
          {item.title}
        </Text>
        {children}
      </View>
    );
  }
  const { heading, details } = item.isCounted ? changeFirst(item, isBrief) : titleFirst(item);
  return (
    <View style={styles.texts}>
      {item.isCounted ? (
        // In one line, the notice finds a place beside what a small phone shows of a payment.
        <FittingText variant="heading" style={styles.strong}>
          {heading}
        </FittingText>
      ) : (
        <Text numberOfLines={3} style={styles.strong}>
          {heading}
        </Text>
      )}
      {details && !(isBrief && item.color === 'success') ? (
        <Text variant="caption" tone="muted" numberOfLines={7}>
          {details}
        </Text>
      ) : null}
      {children}
    </View>
  );
}

const titleFirst = ({ title, description }: Toast) => ({ heading: title, details: description });

/** It is read at arm's length, with both hands in the drawer. What was paid gives way to what is still owed. */
function changeFirst({ title, description = '' }: Toast, isBrief: boolean) {
  const [change = '', ...remarks] = description.split('. ');
  const told = isBrief && remarks.length > 0 ? remarks : [title, ...remarks];
  return { heading: change, details: told.join('. ') };
}

const styles = StyleSheet.create({
  texts: { flex: 1, minHeight: 34, justifyContent: 'center', gap: 2 },
  oneLine: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  strong: { fontWeight: font.weight.bold },
  inOneLine: { flex: 1, fontSize: font.size.xs, fontWeight: font.weight.medium },
});
