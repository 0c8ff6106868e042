import { PlainPage } from '@/shell/pages/PlainPage';
import { StateView } from '@/ui';
import type { Icon } from '@/ui/icon';

type PerBranchNoticeProps = { title: string; description: string; icon: Icon; text: string };

/** In the place of a screen that a business can't use with its way of counting. */
export const PerBranchNotice = ({ title, description, icon, text }: PerBranchNoticeProps) => (
  <PlainPage title={title} description={description} create={false}>
    <StateView empty emptyLabel={text} emptyIcon={icon} />
  </PlainPage>
);
