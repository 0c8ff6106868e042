/*
 * Holds the editing state of the website settings and sends them to the server. The stored website
 * is turned into form fields, edits gather in `changes`, and `save` checks them and sends just
 * what was touched. Saving, publishing and applying a preset go through the same `send`, which
 * tells the outcome in a toast. Alongside the edits it remembers whether the design was altered by
 * hand, since that cuts the link to the applied preset.
 */
import { useState } from 'react';
import { showErrorToast } from '@/core/errors/errorToast';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { useRecordForm } from '@/core/forms/useRecordForm';
import { type AddToastOptions, addToast } from '@/core/notices/addToast';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import type { StorefrontPreset } from '@/domain/online-store/storefront/storefrontPreset';
import type { WebsiteConfig } from '@/domain/online-store/website/types';
import {
  usePublishWebsite,
  useUpdateWebsiteConfig,
  useWebsiteConfig,
} from '@/domain/online-store/website/websiteQueries';
import { describeSlugLock } from './describeSlugLock';
import {
  DESIGN_FIELDS,
  externalSiteProblem,
  presetDto,
  touchedSettings,
  validateColors,
  validateDomainFields,
  type WebsiteForm,
  websiteForm,
} from './websiteForm';

export type WebsiteFormState = ReturnType<typeof useWebsiteConfigFormState>;

/** What was wrong before keeps nobody from saving the rest. */
function problemOf(fields: WebsiteForm, changes: Partial<WebsiteForm>): AddToastOptions | null {
  // Checked only when touched, but against the whole form.
  const subdomain = 'domainOrSubdomain' in changes ? validateDomainFields(fields) : null;
  // Gets `changes` and not `fields`, so an untouched colour that was stored badly doesn't block a
  // save.
  const mistake = subdomain ?? validateColors(changes);
  if (mistake) return mistake;
  const isOwnSiteTouched = 'externalSiteUrl' in changes || 'externalSiteEnabled' in changes;
  // The address and its switch are judged together: turning the switch on is a mistake if the
  // address, though untouched, can't be used.
  const title = isOwnSiteTouched ? externalSiteProblem(fields) : undefined;
  return title ? { title, color: 'danger' } : null;
}

const NAME_REFUSED: AddToastOptions = {
  title: 'Ese subdominio no está disponible',
  description: 'Puede que ya lo use otro negocio. Elige uno distinto y guarda de nuevo.',
  color: 'danger',
};

export function useWebsiteConfigFormState() {
  const query = useWebsiteConfig();
  const website = query.data;
  const update = useUpdateWebsiteConfig();
  const publish = usePublishWebsite();
  // While the website is still loading, the form has blank texts, black colours and its switches
  // off, except `seoEnabled`, which is on.
  const { fields, change, changes, isChanged, reset } = useRecordForm(websiteForm(website));
  /** The website whose design was touched last, also where the change was taken back. */
  const [redesigned, setRedesigned] = useState<WebsiteConfig>();
  const { run } = useOneAtATime();
  // Without the check for undefined, the design would count as altered before the website has
  // loaded, when both sides are undefined.
  const isOwnDesign =
    (redesigned !== undefined && redesigned === website) ||
    DESIGN_FIELDS.some((field) => field in changes);

  function setField<Field extends keyof WebsiteForm>(field: Field, value: WebsiteForm[Field]) {
    change({ [field]: value } as Partial<WebsiteForm>);
    if (DESIGN_FIELDS.includes(field)) setRedesigned(website);
  }

  function followRecord() {
    reset();
    // Left in place, the mark would keep `activePresetId` null after a preset was applied, for as
    // long as the same website object is held.
    setRedesigned(undefined);
  }

  /** One write at a time: each answers with the whole website. */
  const send = (
    write: () => Promise<unknown>,
    doneText: string,
    tellFailure: (error: unknown) => void = showErrorToast,
  ) =>
    run(async () => {
      await write();
      addToast({ title: doneText, color: 'success' });
    }).catch(tellFailure);

  function save() {
    const problem = problemOf(fields, changes);
    if (problem) return void addToast(problem);
    const body = {
      ...touchedSettings(fields, changes, website),
      ...(isOwnDesign && { presetId: null }),
    };
    // An emptied name is all that was touched: the site keeps the one it has.
    if (Object.keys(body).length === 0) return followRecord();
    void send(
      async () => {
        // A refused request skips the next line, so the edits stay in the form for another try.
        await update.mutateAsync(body);
        followRecord();
      },
      'Sitio actualizado',
      (error) => {
        // A 409 is put down to the name only if this request carried one.
        const isNameRefused = 'domainOrSubdomain' in body && httpStatusOf(error) === 409;
        if (!isNameRefused) return showErrorToast(error);
        addToast(NAME_REFUSED);
        // A colleague may have made the first QR code meanwhile.
        void query.refetch();
      },
    );
  }

  return {
    query,
    state: fields,
    setField,
    isDirty: isChanged,
    isSaving: update.isPending,
    isPublishing: publish.isPending,
    activePresetId: isOwnDesign ? null : (website?.presetId ?? null),
    slugLock: describeSlugLock(website),
    externalSiteProblem: externalSiteProblem(fields),
    save,
    // Doesn't call `followRecord`, so publishing leaves the form as it is.
    doPublish: (isPublic = true) =>
      void send(
        () => publish.mutateAsync(isPublic),
        isPublic ? 'Sitio publicado' : 'Sitio despublicado',
      ),
    // The returned promise doesn't reject when the write fails, as `send` has caught that already.
    // A caller can't tell success from it.
    applyPreset: (preset: StorefrontPreset) =>
      send(async () => {
        await update.mutateAsync(presetDto(preset));
        followRecord();
      }, `Preset "${preset.name}" aplicado`),
    /** After the server has changed the design. */
    followRecord,
  };
}
