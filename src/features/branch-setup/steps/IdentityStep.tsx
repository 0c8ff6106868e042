/*
 * Edits what identifies the business on its tickets: header, footer, logo and whether the logo is
 * printed. The form lives in the step state passed in; each field sends a partial change through
 * setField, and the preview redraws from the same form.
 */
import Image from 'lucide-react-native/icons/image';
import MessageSquareText from 'lucide-react-native/icons/message-square-text';
import { ImagePickerField } from '@/domain/catalog/pictures/ImagePickerField';
import { FormSection, FormSkeleton, SwitchRow, TextField } from '@/ui';
import { TicketPreview } from '../previews/TicketPreview';
import type { IdentityStepState } from './useBranchSetupIdentityStep';

/**
 * Switching the logo off only passes null to the preview; the address stays in the form, so
 * switching it on again brings the picture back without another upload. The picker reports its
 * uploads through step.setUploading, which lets the step's owner know that one is running.
 */
export function IdentityStep({ step }: { step: IdentityStepState }) {
  if (step.isLoading) return <FormSkeleton />;
  const { form, setField, headerError } = step;
  return (
    <>
      <TicketPreview
        header={form.ticketHeaderText}
        footer={form.ticketFooterText}
        logoUrl={form.ticketShowLogo ? form.menuLogoUrl : null}
      />
      <FormSection icon={MessageSquareText} title="El mensaje de tu negocio">
        <TextField
          label="Encabezado del ticket*"
          placeholder="Nombre del local"
          value={form.ticketHeaderText}
          error={headerError}
          onChangeText={(ticketHeaderText) => setField({ ticketHeaderText })}
        />
        <TextField
          label="Pie del ticket"
          placeholder="Ej. ¡Gracias por tu compra!"
          value={form.ticketFooterText}
          onChangeText={(ticketFooterText) => setField({ ticketFooterText })}
        />
      </FormSection>
      <FormSection icon={Image} title="Identidad visual">
        <ImagePickerField
          label="Logo"
          folder="logos"
          value={form.menuLogoUrl}
          onChange={(menuLogoUrl) => setField({ menuLogoUrl })}
          onUploading={step.setUploading}
        />
        <SwitchRow
          label="Mostrar el logo en el ticket"
          value={form.ticketShowLogo}
          onValueChange={(ticketShowLogo) => setField({ ticketShowLogo })}
        />
      </FormSection>
    </>
  );
}
