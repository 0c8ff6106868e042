import { RESPONSE_ALREADY_SENT } from '@hono/node-server/utils/response';
import type { MiddlewareHandler } from 'hono';
import type { ContentfulStatusCode } from 'hono/utils/http-status';
import { API_ROOT } from './apiRoot';
import type { Env, Request } from './service';

export type Received = {
  method: string;
  /** Relative to the API, without a leading slash. */
  path: string;
  query: Record<string, string>;
  headers: Record<string, string>;
  body: unknown;
  /** Absent while the call runs, and for ever when it got no answer. */
  status?: number;
};

export type Fault = {
  /** Any method when absent. */
  method?: string;
  /** Relative to the API: "pos-orders". A "*" stands for one segment, "**" for any rest. */
  path: string;
  /** How many calls it hits; 1 when absent. */
  times?: number;
  /** Waits before anything else happens. */
  delayMs?: number;
  /**
   * Answers this instead of doing the work, or after it where the real answer is lost; a text goes out as
   * it is, the rest as JSON.
   */
  answer?: { status: number; body?: unknown; headers?: Record<string, string> };
  /**
   * "request": the line breaks before the work; "answer": after it; "silence": the call is never
   * answered.
   */
  lose?: 'request' | 'answer' | 'silence';
  /** Asks for a second factor: 428 until the call carries the right code. */
  stepUpCode?: string;
};

type ChoosyFault = Fault & {
  /** In the same process, a fault may also choose its calls itself. */
  when?: (call: Received) => boolean;
  /** Nothing else happens before that. */
  until?: Promise<unknown>;
  /** The line breaks at once, and the call arrives after this: nobody waits for it any more. */
  arrives?: Promise<unknown>;
};

const REMEMBERED_CALLS = 10_000;

export type Switches = {
  add: (fault: ChoosyFault) => void;
  /** True cuts the API and the socket off until it is false again; the web app still loads. */
  setOffline: (offline: boolean) => void;
  isOffline: () => boolean;
  received: Received[];
  clear: () => void;
  middleware: MiddlewareHandler<Env>;
};

const toPattern = (path: string) =>
  new RegExp(
    `^${path
      .replace(/[.+?^${}()|[\]\\]/g, '\\$&')
      .replaceAll('**', '\0')
      .replaceAll('*', '[^/]+')
      .replaceAll('\0', '.*')}$`,
  );

export function createSwitches(dropLinks: () => void): Switches {
  const faults: { fault: ChoosyFault; pattern: RegExp; left: number }[] = [];
  const received: Received[] = [];
  let offline = false;

  function takeFault(call: Received): ChoosyFault | null {
    const hit = faults.find(
      ({ fault, pattern, left }) =>
        left > 0 &&
        (!fault.method || fault.method === call.method) &&
        pattern.test(call.path) &&
        (fault.when?.(call) ?? true),
    );
    if (!hit) return null;
    const passes =
      hit.fault.stepUpCode && hit.fault.stepUpCode === call.headers['x-mfa-step-up-code'];
    if (!hit.fault.stepUpCode || passes) hit.left -= 1;
    return passes ? null : hit.fault;
  }

  return {
    add: (fault) => {
      faults.push({ fault, pattern: toPattern(fault.path), left: fault.times ?? 1 });
    },
    setOffline: (next) => {
      offline = next;
      if (offline) dropLinks();
    },
    isOffline: () => offline,
    received,
    clear: () => {
      faults.length = 0;
      received.length = 0;
      offline = false;
    },
    middleware: async (c, next) => {
      if (offline) return breakLine(c);
      const call = await describeCall(c);
      received.push(call);
      if (received.length > REMEMBERED_CALLS) received.shift();

      const fault = takeFault(call);
      if (fault?.delayMs) await new Promise((done) => setTimeout(done, fault.delayMs));
      await fault?.until;
      if (fault?.lose === 'silence') return RESPONSE_ALREADY_SENT;
      if (fault?.lose === 'request') return breakLine(c);
      const forced = fault && forcedAnswer(fault);
      if (forced && fault.lose !== 'answer') return force(c, call, forced);
      const broken = fault?.arrives && breakLine(c);
      await fault?.arrives;
      await next();
      if (fault?.lose === 'answer') c.res = forced ? force(c, call, forced) : breakLine(c);
      else if (broken) c.res = broken;
      else call.status = c.res.status;
    },
  };
}

function forcedAnswer({ answer, stepUpCode }: Fault): Fault['answer'] {
  if (answer) return answer;
  if (!stepUpCode) return undefined;
  const body = { message: 'Se requiere un código MFA.', errorCode: 'MFA_STEP_UP_REQUIRED' };
  return { status: 428, body };
}

function force(
  c: Request,
  call: Received,
  { status, body, headers }: NonNullable<Fault['answer']>,
) {
  call.status = status;
  const code = status as ContentfulStatusCode;
  return typeof body === 'string' ? c.body(body, code, headers) : c.json(body ?? {}, code, headers);
}

function breakLine(c: Request): Response {
  c.env.incoming.socket.destroy();
  return RESPONSE_ALREADY_SENT;
}

async function describeCall(c: Request): Promise<Received> {
  return {
    method: c.req.method,
    path: c.req.path.slice(API_ROOT.length + 1),
    query: { ...c.req.query() },
    headers: { ...c.req.header() },
    body: await readAnyBody(c),
  };
}

async function readAnyBody(c: Request): Promise<unknown> {
  if (c.req.header('content-type')?.startsWith('multipart/')) return '(form)';
  const text = await c.req.text();
  if (!text) return null;
  try {
    return JSON.parse(text);
  } catch {
    return text;
  }
}
