/*
 * Draws a rating as five stars that screen readers hear as a single image with one label.
 */
import Star from 'lucide-react-native/icons/star';
import { StyleSheet, View } from 'react-native';
import { colors } from '@/ui/tokens';

const STARS = [1, 2, 3, 4, 5];

/**
 * A rating of 3 fills stars 1 to 3 and leaves two as outlines.
 */
export const ReviewStars = ({ rating }: { rating: number }) => (
  <View accessible role="img" aria-label={`${rating} de 5 estrellas`} style={styles.stars}>
    {STARS.map((star) => (
      <Star
        key={star}
        size={13}
        color={star <= rating ? colors.warning : colors.textFaint}
        fill={star <= rating ? colors.warning : 'none'}
      />
    ))}
  </View>
);

const styles = StyleSheet.create({ stars: { flexDirection: 'row', gap: 2 } });
