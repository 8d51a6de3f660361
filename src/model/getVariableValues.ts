/** The bare values of a user's or a room's variables. One that is null counts as absent. */
export function getVariableValues<T>(variables: {
  readonly [Name in keyof T]?: { readonly value: T[Name] };
}) {
  const values: Partial<T> = {};
  for (const name in variables) values[name] = variables[name]?.value ?? undefined;
  return values;
}
