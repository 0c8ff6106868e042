/*
 * Lays out the website's settings as a stack of cards and collapsible sections over one shared
 * form state. The stored `website` decides what is shown about publication, while the fields read
 * and write `form`, which the parent owns. The form and a common `disabled` flag are bundled once
 * and spread into the fields and sections, so they lock together. Edits in one section therefore
 * take part in the same save as edits in another.
 */
import ImageIcon from 'lucide-react-native/icons/image';
import MessageCircle from 'lucide-react-native/icons/message-circle';
import Palette from 'lucide-react-native/icons/palette';
import Store from 'lucide-react-native/icons/store';
import Utensils from 'lucide-react-native/icons/utensils';
import { StyleSheet, View } from 'react-native';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { WebOrdersNote } from '@/domain/online-store/branch-store/WebOrdersNote';
import { PublicUrlCard } from '@/domain/online-store/website/PublicUrlCard';
import type { WebsiteConfig } from '@/domain/online-store/website/types';
import { FormCollapsible } from '@/ui';
import { space } from '@/ui/tokens';
import { PaletteStrip } from '../../appearance/PaletteStrip';
import { CustomDomainCard } from '../../custom-domain/CustomDomainCard';
import type { WebsiteFormState } from '../useWebsiteConfigFormState';
import { SITE_COLORS } from '../websiteForm';
import { AddressSection } from './AddressSection';
import { DesignSection } from './DesignSection';
import { OwnSiteSection } from './OwnSiteSection';
import { PublicationCard } from './PublicationCard';
import { SiteColor, SitePicture, SiteSwitch, SiteText } from './siteFields';

type WebsiteConfigFormProps = { website: WebsiteConfig; form: WebsiteFormState };

export function WebsiteConfigForm({ website, form }: WebsiteConfigFormProps) {
  // Editing and publishing are separate permissions: someone without this one still sees the
  // values, and `PublicationCard` checks its own.
  const mayEdit = useCan(PERMISSIONS.WEBSITE_EDIT);
  // May be missing, in which case the note about web orders is left out even for a published site.
  const branchId = useCurrentBranchId();
  // Comes from the stored record and not from the form, so editing a field doesn't make the public
  // address appear or vanish.
  const isPublished = website.status === 'PUBLISHED';
  // Fields lock during a save and also during a publication. An edit typed while a save is under
  // way would otherwise be at risk, because the form is reset once that save succeeds. For someone
  // who may edit, with `isSaving` true and `isPublishing` false, `disabled` is true. A new field
  // has to receive `part` as well, or it stays open while the others are locked.
  const part = { form, disabled: !mayEdit || form.isSaving || form.isPublishing };
  // The palette strip reads `form.state`, so it follows colours while they are still unsaved.
  // `CustomDomainCard` gets neither the form nor the flag, so locking the fields doesn't lock it.
  return (
    <>
      {isPublished ? <PublicUrlCard config={website} /> : null}
      <PublicationCard website={website} form={form} />
      {isPublished && branchId ? <WebOrdersNote branchId={branchId} /> : null}
      <FormCollapsible icon={Store} title="Identidad" defaultOpen>
        <SiteText {...part} name="businessName" label="Nombre del negocio" />
        <SiteText {...part} name="menuTitle" label="Título del menú" />
        <SiteText {...part} name="welcomeText" label="Texto de bienvenida (opcional)" />
        <SiteText {...part} name="footerText" label="Pie de página (opcional)" />
      </FormCollapsible>
      <DesignSection {...part} />
      <FormCollapsible icon={Palette} title="Colores">
        <PaletteStrip
          entries={SITE_COLORS.map(({ name, label }) => ({ name: label, value: form.state[name] }))}
        />
        {SITE_COLORS.map((color) => (
          <SiteColor key={color.name} {...part} {...color} />
        ))}
      </FormCollapsible>
      <FormCollapsible icon={ImageIcon} title="Imágenes">
        <View style={styles.pictures}>
          <SitePicture {...part} name="logoUrl" label="Logo" folder="logos" />
          <SitePicture {...part} name="heroImageUrl" label="Portada del sitio" folder="menu-hero" />
          <SitePicture {...part} name="faviconUrl" label="Icono de la pestaña" folder="logos" />
        </View>
      </FormCollapsible>
      <FormCollapsible icon={MessageCircle} title="Redes y contacto">
        <SiteText
          {...part}
          name="whatsappNumber"
          label="WhatsApp"
          placeholder="+56 9 …"
          keyboardType="phone-pad"
        />
        <SiteText
          {...part}
          name="instagramHandle"
          label="Instagram"
          placeholder="@tunegocio"
          autoCapitalize="none"
          autoCorrect={false}
        />
        <SiteText
          {...part}
          name="facebookUrl"
          label="Facebook (URL)"
          keyboardType="url"
          autoCapitalize="none"
        />
        <SiteText
          {...part}
          name="googleMapsUrl"
          label="Google Maps (URL)"
          keyboardType="url"
          autoCapitalize="none"
        />
      </FormCollapsible>
      <FormCollapsible icon={Utensils} title="Menú público">
        <SiteSwitch {...part} name="onlineOrdersEnabled" label="Pedidos en línea" />
        <SiteSwitch {...part} name="qrMenuEnabled" label="Menú por QR" />
        <SiteSwitch {...part} name="showImages" label="Mostrar imágenes" />
        <SiteSwitch {...part} name="showPrices" label="Mostrar precios" />
        <SiteSwitch {...part} name="showDescriptions" label="Mostrar descripciones" />
      </FormCollapsible>
      <AddressSection {...part} />
      <CustomDomainCard />
      <OwnSiteSection {...part} />
    </>
  );
}

/**
 * Wrapping lets the pictures continue on another row where the screen is narrow, with the same gap
 * between rows as between columns.
 */
const styles = StyleSheet.create({
  pictures: { flexDirection: 'row', flexWrap: 'wrap', gap: space.xl },
});
