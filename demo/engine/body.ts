/*
 * Reads a request's JSON and hands on only what its schema accepts; anything else becomes a 400.
 */
import type { z } from 'zod';
import { Refusal } from './refusal';
import type { Request } from './service';

/** The body, checked as strictly as the real service does: an unknown field is refused. */
export async function readBody<T extends z.ZodType>(c: Request, schema: T): Promise<z.infer<T>> {
  const text = await c.req.text();
  // An empty body counts as {}, so it passes where no field is required.
  const result = schema.safeParse(text ? parse(text) : {});
  if (result.success) return result.data;
  // Nested fields are named by their path, such as "items.0.name: …".
  const problems = result.error.issues.map((issue) =>
    issue.path.length ? `${issue.path.join('.')}: ${issue.message}` : issue.message,
  );
  throw new Refusal(400, null, problems.join(', '), {
    fields: { message: problems, error: 'Bad Request' },
  });
}

function parse(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    throw new Refusal(400, null, 'El cuerpo no es JSON.');
  }
}
