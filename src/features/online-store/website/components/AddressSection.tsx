/*
 * Edits the website's subdomain and its search engine settings. Values are read from and written
 * to the shared form, so nothing here is saved by itself. The form also says whether the subdomain
 * is locked, which decides if the field can be edited, if a suggestion is offered and which note
 * stands below.
 */
import Globe from 'lucide-react-native/icons/globe';
import { StyleSheet } from 'react-native';
import { suggestSubdomain } from '@/domain/online-store/website/publicStoreUrl';
import { FormCollapsible, Text } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { font } from '@/ui/tokens';
import { type SitePartProps, SiteSwitch, SiteText } from './siteFields';

/** Where people find the website, by its address and through search engines. */
export function AddressSection(part: SitePartProps) {
  const { form, disabled } = part;
  // The lock concerns the subdomain alone: the other fields follow `disabled` only. While locked,
  // `reason` replaces `hint` below the field.
  const { locked, reason, hint } = form.slugLock;
  const { domainOrSubdomain, businessName } = form.state;
  // Offered only while the field is free and empty, so it never competes with an address already
  // entered. Pressing it fills the field, which makes this null and removes the button.
  const suggestion = locked || domainOrSubdomain ? null : suggestSubdomain(businessName);
  return (
    <FormCollapsible icon={Globe} title="Dirección y SEO">
      <SiteSwitch
        {...part}
        name="seoEnabled"
        label="Mostrar en buscadores"
        hint="Se aplica al guardar. La tienda debe estar publicada para aparecer en búsquedas."
      />
      <SiteText
        form={form}
        disabled={disabled || locked}
        name="domainOrSubdomain"
        label="Subdominio público"
        placeholder="mi-negocio"
        autoCapitalize="none"
        autoCorrect={false}
      />
      {suggestion ? (
        <Pressable
          role="button"
          aria-label={`Usar ${suggestion} como subdominio`}
          disabled={disabled}
          onPress={() => form.setField('domainOrSubdomain', suggestion)}
          style={({ pressed }) => [styles.suggestion, pressed && styles.pressed]}
        >
          <Text variant="caption" tone="accent" style={styles.strong}>
            {`Usar “${suggestion}” (el nombre de tu negocio)`}
          </Text>
        </Pressable>
      ) : null}
      <Text variant="caption" tone={locked ? 'accent' : 'muted'}>
        {locked ? `🔒 ${reason}` : hint}
      </Text>
      <SiteText {...part} name="metaTitle" label="Meta título (SEO)" />
      <SiteText {...part} name="metaDescription" label="Meta descripción (SEO)" />
    </FormCollapsible>
  );
}

/**
 * The minimum height gives the single line of small text a larger area to press.
 */
const styles = StyleSheet.create({
  suggestion: { alignSelf: 'flex-start', minHeight: 44, justifyContent: 'center' },
  pressed: { opacity: 0.6 },
  strong: { fontWeight: font.weight.bold },
});
