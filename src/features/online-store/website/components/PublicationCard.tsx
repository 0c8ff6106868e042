/*
 * Shows a website's publication status and lets someone with the publish permission switch it on
 * or off. The stored `website` decides the badge, the button's title and the texts, while `form`
 * tells whether edits or writes are pending. Enabling goes straight to `doPublish`, and disabling
 * asks for confirmation first. The button is held back while there are unsaved edits or no stored
 * address, so what goes public is the stored configuration and not what is still being typed.
 */
import { StyleSheet, View } from 'react-native';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useChangedJustNow } from '@/core/timing/useChangedJustNow';
import type { WebsiteConfig } from '@/domain/online-store/website/types';
import { Badge, Button, Callout, Card, confirmDestructive, Text } from '@/ui';
import { colors, space } from '@/ui/tokens';
import type { WebsiteFormState } from '../useWebsiteConfigFormState';

type PublicationCardProps = { website: WebsiteConfig; form: WebsiteFormState };

const STATUSES: Readonly<Record<string, { label: string; color: string }>> = {
  PUBLISHED: { label: 'Publicado', color: colors.success },
  DISABLED: { label: 'Deshabilitado', color: colors.warning },
};
/**
 * Used for a status that `STATUSES` doesn't list, a missing one included, so the badge has a label
 * and a colour in those cases too.
 */
const DRAFT = { label: 'Borrador', color: colors.warning };

/** Whether customers can see the website, and the switch for it. */
export function PublicationCard({ website, form }: PublicationCardProps) {
  const { isDirty, isSaving, isPublishing, doPublish } = form;
  const mayPublish = useCan(PERMISSIONS.WEBSITE_PUBLISH);
  const isPublished = website.status === 'PUBLISHED';
  const hasNewMeaning = useChangedJustNow(isPublished);
  const askToDisable = () =>
    confirmDestructive({
      title: 'Deshabilitar web',
      message: 'La tienda dejará de estar disponible, incluidos sus pedidos por QR.',
      cancelLabel: 'Cancelar',
      confirmLabel: 'Deshabilitar',
      // The argument is needed here: `doPublish` publishes when it is called without one.
      onConfirm: () => doPublish(false),
    });
  return (
    <>
      <Card style={styles.card}>
        <View style={styles.row}>
          <Badge {...(STATUSES[website.status ?? ''] ?? DRAFT)} />
          {mayPublish ? (
            <Button
              title={isPublished ? 'Deshabilitar web' : 'Habilitar web'}
              variant={isPublished ? 'secondary' : 'primary'}
              size="md"
              fullWidth={false}
              loading={isPublishing}
              disabled={isDirty || isSaving || !website.domainOrSubdomain}
              onPress={() => {
                // One button both publishes and disables, so a press that lands just as
                // `isPublished` flips could do the opposite of what its title said a moment
                // before. Such a press is dropped.
                if (hasNewMeaning) return;
                if (isPublished) askToDisable();
                else doPublish();
              }}
            />
          ) : null}
        </View>
        <Text variant="caption" tone="muted">
          {isPublished
            ? 'Tu sitio está visible. Los cambios se aplican al guardar.'
            : 'Guarda la configuración y publica para que tus clientes puedan verlo.'}
        </Text>
        {isDirty && !isPublished ? (
          <Callout
            title="Guarda antes de publicar"
            description="Así publicarás la configuración que estás viendo."
          />
        ) : null}
      </Card>
      {isPublished || website.domainOrSubdomain ? null : (
        <Callout
          title="Elige tu dirección pública"
          description="Abre Dirección y SEO, escribe tu subdominio y guarda. Después podrás publicar tu sitio."
        />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  card: { gap: space.md },
  row: {
    flexDirection: 'row',
    justifyContent: 'space-between',
    alignItems: 'center',
    gap: space.md,
  },
});
