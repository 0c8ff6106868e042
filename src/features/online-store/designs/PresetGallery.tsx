/*
 * Shows designs in a sideways row and applies one after a preview and a confirmation. Pressing a
 * card opens its sheet, the sheet asks through a dialog, and a yes applies the design. Published
 * versions are applied by the server, other designs through the callback of the parent. The list
 * combines both kinds, so it can be shown even when the published ones cannot be loaded.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { isUncertain } from '@/core/errors/errorMessage';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import type { StorefrontPreset } from '@/domain/online-store/storefront/storefrontPreset';
import { Button, Callout, showDialog, Text } from '@/ui';
import { useSidewaysScroll } from '@/ui/chips/useSidewaysScroll';
import { space } from '@/ui/tokens';
import { useApplyCommunityPreset, useOfficialPresets } from './communityPresetQueries';
import { PresetCard } from './components/PresetCard';
import { PresetPreviewSheet } from './components/PresetPreviewSheet';
import { type GalleryItem, galleryItems } from './galleryItems';

type PresetGalleryProps = {
  activePresetId: string | null;
  /**
   * Blocks the sheet from outside; it is joined with the gallery's own running state.
   */
  disabled: boolean;
  /** The website has changes that are not saved. */
  dirty: boolean;
  /** Tells its own outcome. */
  onApply: (preset: StorefrontPreset) => Promise<unknown>;
  /** The server has given the website a published design. */
  onApplied: () => void;
};

/** Whole designs: template, colours and what the menu shows. */
export function PresetGallery({
  activePresetId,
  disabled,
  dirty,
  onApply,
  onApplied,
}: PresetGalleryProps) {
  // Has no data before the first page arrives or when it fails. The gallery then builds its items
  // from an empty list, and the retry appears below the cards instead of replacing them.
  const official = useOfficialPresets();
  const applying = useApplyCommunityPreset();
  const { run, isRunning } = useOneAtATime();
  // Holds the item itself and not its id, so the open sheet keeps its design when the list is
  // loaded again or grows by a page.
  const [open, setOpen] = useState<GalleryItem | null>(null);
  const scrollView = useSidewaysScroll();

  // Picks the route by whether the item has a published version.
  async function apply({ preset, version }: GalleryItem) {
    if (version) {
      // Settles after the mutation's own `onSuccess`, which waits for the website queries to be
      // refreshed. `onApplied` therefore runs after that refresh and not right after the server's
      // answer.
      await applying.mutateAsync(version.id);
      onApplied();
    } else {
      // No notice is needed here, since the callback reports how it went.
      await onApply(preset);
    }
    // Reached only when nothing was thrown: after a failure the sheet stays open on the same
    // design.
    setOpen(null);
  }

  async function ask(item: GalleryItem) {
    // The question is asked outside `run`, so the sheet shows no progress while the dialog waits.
    // A no leaves everything as it was, with the sheet still open.
    const isConfirmed = await showDialog({
      title: 'Aplicar diseño',
      message: `Se aplicarán la plantilla, los colores y la presentación de «${item.preset.name}». Los ajustes de sucursal tienen prioridad.`,
      cancelLabel: 'Cancelar',
      confirmLabel: 'Aplicar',
    });
    // The catch covers both routes, so a rejection from `onApply` also ends in the failure dialog.
    if (isConfirmed) await run(() => apply(item)).catch(tellFailure);
  }

  return (
    <View style={styles.gallery}>
      <Text variant="caption" tone="muted">
        Explora cada diseño y amplía su captura antes de elegir.
      </Text>
      <ScrollView
        ref={scrollView}
        horizontal
        showsHorizontalScrollIndicator={false}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={styles.cards}
      >
        {galleryItems(official.data ?? []).map((item) => (
          <PresetCard
            key={item.id}
            item={item}
            isActive={item.id === activePresetId}
            onPress={() => setOpen(item)}
          />
        ))}
      </ScrollView>
      {official.isError ? (
        <>
          <Callout
            variant="warning"
            title="Galería oficial sin conexión"
            description="Puedes explorar los diseños incluidos. Reintenta para consultar las versiones publicadas."
          />
          <Button
            title="Reintentar galería"
            variant="secondary"
            size="md"
            loading={official.isFetching}
            onPress={() => void official.refetch()}
          />
        </>
      ) : null}
      {official.hasNextPage ? (
        <Button
          title="Cargar más versiones"
          variant="secondary"
          size="md"
          loading={official.isFetchingNextPage}
          onPress={() => void official.fetchNextPage()}
        />
      ) : null}
      {open ? (
        <PresetPreviewSheet
          item={open}
          active={open.id === activePresetId}
          busy={disabled || isRunning}
          applying={isRunning}
          dirty={dirty}
          onApply={() => void ask(open)}
          onClose={() => setOpen(null)}
        />
      ) : null}
    </View>
  );
}

/**
 * When the answer got lost the design may be in place already, so that case must not be reported
 * as a plain failure. Other errors get the ordinary message to try again.
 */
const tellFailure = (error: unknown) =>
  showDialog({
    ...(isUncertain(error)
      ? {
          title: 'Puede que el diseño ya esté aplicado',
          message: 'No llegó la respuesta. Aplicalo de nuevo en un momento.',
        }
      : {
          title: 'No se pudo aplicar el preset',
          message: 'Revisa la conexión y vuelve a intentarlo.',
        }),
    confirmLabel: 'Entendido',
  });

const styles = StyleSheet.create({
  gallery: { gap: space.md },
  cards: { gap: space.md },
});
