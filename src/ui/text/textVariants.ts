import { StyleSheet } from 'react-native';
import { font } from '../tokens';

export type TextVariant = 'title' | 'heading' | 'subtitle' | 'body' | 'label' | 'caption';

export const textVariants = StyleSheet.create({
  title: { fontSize: font.size.xxl, fontWeight: font.weight.black },
  heading: { fontSize: font.size.xl, fontWeight: font.weight.bold },
  subtitle: { fontSize: font.size.lg, fontWeight: font.weight.medium },
  body: { fontSize: font.size.md, fontWeight: font.weight.regular },
  label: {
    fontSize: font.size.xs,
    fontWeight: font.weight.bold,
    textTransform: 'uppercase',
    letterSpacing: 0.6,
  },
  caption: { fontSize: font.size.sm, fontWeight: font.weight.regular },
});

/**
 * How far the system's text size may enlarge each variant. What is large already grows less, or its
 * words would break on a phone.
 */
export const SCALE_CAPS: Record<TextVariant, number> = {
  title: 1.2,
  heading: 1.2,
  subtitle: 1.25,
  body: 1.8,
  label: 1.4,
  caption: 1.8,
};
