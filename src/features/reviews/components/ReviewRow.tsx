/*
 * Draws one review: stars, name, date and state on top, then the comment, then the button that
 * changes its state. It keeps no state of its own; what the button does and whether it is disabled
 * come from the page.
 */
import { StyleSheet, View } from 'react-native';
import { formatDate } from '@/core/dates/dates';
import { Badge, Button, Text } from '@/ui';
import { colors, font, space } from '@/ui/tokens';
import { esCritica, type StoreReview } from '../reviews';
import { ReviewStars } from './ReviewStars';

type ReviewRowProps = {
  review: StoreReview;
  /** One review at a time is published or taken off. */
  isBusy: boolean;
  /** Missing for people who may not do either. */
  onModerate?: () => void;
};

export function ReviewRow({ review, isBusy, onModerate }: ReviewRowProps) {
  // Name and comment may be null. An empty text is treated the same way: the name gives way to
  // "Cliente", and the comment to a note that the customer only left stars.
  const { rating, customerFirstName, comment, createdAt, isPublished } = review;
  return (
    <View style={[styles.row, esCritica(review) && styles.critical]}>
      <View style={styles.heading}>
        <ReviewStars rating={rating} />
        <Text numberOfLines={1} style={styles.name}>
          {customerFirstName || 'Cliente'}
        </Text>
        <Text variant="caption" tone="muted">
          {formatDate(createdAt)}
        </Text>
        <View style={styles.state}>
          {isPublished ? (
            <Badge label="Visible" color={colors.success} />
          ) : (
            <Badge label="Sin publicar" />
          )}
        </View>
      </View>
      {comment ? (
        <Text>{comment}</Text>
      ) : (
        <Text variant="caption" tone="muted" style={styles.silent}>
          Sin comentario — sólo calificó.
        </Text>
      )}
      {onModerate ? (
        <Button
          title={isPublished ? 'Quitar de la tienda' : 'Publicar'}
          variant={isPublished ? 'secondary' : 'primary'}
          size="md"
          fullWidth={false}
          disabled={isBusy}
          style={styles.action}
          onPress={onModerate}
        />
      ) : null}
    </View>
  );
}

/**
 * The name may shrink to leave room for its neighbours, and the state takes up the free width so
 * that its badge sits at the right edge. Reviews of 1 or 2 stars get the red border on the left.
 */
const styles = StyleSheet.create({
  row: { gap: space.sm, paddingVertical: space.lg },
  critical: { paddingLeft: space.md, borderLeftWidth: 3, borderColor: colors.danger },
  heading: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.sm },
  name: { flexShrink: 1, fontWeight: font.weight.bold },
  state: { flexGrow: 1, flexDirection: 'row', justifyContent: 'flex-end' },
  silent: { fontStyle: 'italic' },
  action: { alignSelf: 'flex-end' },
});
