import ExternalLink from 'lucide-react-native/icons/external-link';
import { FormCollapsible, Text } from '@/ui';
import { type SitePartProps, SiteSwitch, SiteText } from './siteFields';

/** QR codes can lead to a site that the business has made elsewhere. */
export const OwnSiteSection = (part: SitePartProps) => (
  <FormCollapsible icon={ExternalLink} title="Tu propia web">
    <Text variant="caption" tone="muted">
      Si tenés tu web hecha aparte, los QR pueden llevar ahí. El código impreso no cambia: si mañana
      rehacés tu web, el mismo QR pegado lleva al lugar nuevo.
    </Text>
    <SiteText
      {...part}
      name="externalSiteUrl"
      label="Dirección de tu web"
      placeholder="https://www.tunegocio.cl/mesa/{id}"
      keyboardType="url"
      autoCapitalize="none"
      autoCorrect={false}
      error={part.form.externalSiteProblem}
    />
    <Text variant="caption" tone="muted">
      {
        'Tiene que empezar con https://. Poné {id} donde quieras recibir el código del punto; si no lo ponés, te lo mandamos como ?qr='
      }
    </Text>
    <SiteSwitch
      {...part}
      name="externalSiteEnabled"
      label="Mandar a los clientes a mi web"
      hint="Se puede apagar en cualquier momento"
    />
    {part.form.state.externalSiteEnabled ? (
      <Text variant="caption" tone="muted">
        Si tu web se cae o querés volver atrás, apagá esto y los clientes vuelven a tu tienda en
        Kova al instante. No hay que reimprimir nada.
      </Text>
    ) : null}
  </FormCollapsible>
);
