import { LeaveAtOnce } from '@/shell/LeaveAtOnce';

/** An address that no screen has, such as an old link. */
export default function UnknownRoute() {
  return <LeaveAtOnce />;
}
