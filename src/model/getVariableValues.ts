/** Returns the plain values of a user's or room's variables. Null values become undefined. */
export function getVariableValues<T>(variables: {
  readonly [Name in keyof T]?: { readonly value: T[Name] };
}) {
  const values: Partial<T> = {};
  for (const name in variables) values[name] = variables[name]?.value ?? undefined;
  return values;
}
