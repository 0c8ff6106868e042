/*
 * Heads a product's page with its photo, name, type and activity. Whoever may edit gets the photo
 * as a button with a pencil on it, which opens the photo sheet; others get a plain image. The
 * sheet closes through its callback, which resets the one piece of state held here.
 */
import Pencil from 'lucide-react-native/icons/pencil';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Product } from '@/domain/catalog/products/types';
import { Badge, PressableScale, ProductMonogram, Text, useAppColor } from '@/ui';
import { colors, font, space } from '@/ui/tokens';
import { ActivityBadge } from '../../ActivityBadge';
import { productTypeLabel } from '../../productTypeLabel';
import { ProductPhotoSheet } from '../ProductPhotoSheet';

/**
 * Also gives the button its corner radius: 112 / 2 = 56, a full circle around the photo.
 */
const PHOTO_SIZE = 112;

type ProductIdentityHeroProps = { product: Product; canEdit: boolean };

export function ProductIdentityHero({ product, canEdit }: ProductIdentityHeroProps) {
  const appColor = useAppColor();
  // Only the button sets this to true, so without canEdit the sheet can't be opened. The sheet is
  // mounted only while it is true, so what the sheet keeps in its own state starts anew at each
  // opening.
  const [isEditing, setEditing] = useState(false);
  const { name, imageUrl, productType, isActive } = product;
  // Built once for both branches below, so the photo looks the same with and without the right to
  // edit.
  const photo = <ProductMonogram name={name} uri={imageUrl} size={PHOTO_SIZE} />;
  return (
    <View style={styles.hero}>
      {canEdit ? (
        <PressableScale
          role="button"
          aria-label={`Editar foto de ${name}`}
          onPress={() => setEditing(true)}
          style={styles.photo}
        >
          {photo}
          <View style={[styles.badge, { backgroundColor: appColor }]}>
            <Pencil size={14} color={colors.bg} />
          </View>
        </PressableScale>
      ) : (
        <View role="img" aria-label={name}>
          {photo}
        </View>
      )}
      <Text role="heading" variant="subtitle" style={styles.name}>
        {name}
      </Text>
      <View style={styles.badges}>
        <Badge label={productTypeLabel(productType)} />
        <ActivityBadge isActive={isActive} />
      </View>
      {isEditing ? <ProductPhotoSheet product={product} onClose={() => setEditing(false)} /> : null}
    </View>
  );
}

/**
 * The pencil's badge is a circle because its radius of 16 is half its width of 32. Its border has
 * the colour of the surface, which sets it apart from the photo beneath.
 */
const styles = StyleSheet.create({
  hero: { alignItems: 'center', gap: space.md },
  photo: { borderRadius: PHOTO_SIZE / 2 },
  badge: {
    position: 'absolute',
    right: 0,
    bottom: 0,
    width: 32,
    height: 32,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 16,
    borderWidth: 3,
    borderColor: colors.surface,
  },
  name: { fontWeight: font.weight.bold, textAlign: 'center' },
  badges: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: space.sm },
});
