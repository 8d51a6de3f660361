import { native } from './native';
import { androidClasses } from './androidClasses';
import type { IOSClasses } from './IOSClasses';

type AndroidClasses = typeof androidClasses;

/** Converts the parameters of a JNI signature to TypeScript types: "(ILjava/lang/String;)V" to [number, string]. */
type ParametersOf<Signature> = Signature extends `(${infer List})${string}` ? ParameterTypes<List> : never;
type ParameterTypes<List> = List extends `Ljava/lang/String;${infer Rest}`
  ? [string, ...ParameterTypes<Rest>]
  : List extends `${'I' | 'J'}${infer Rest}`
    ? [number, ...ParameterTypes<Rest>]
    : [];

type ReturnTypeOf<Signature> = Signature extends `${string})Z`
  ? boolean
  : Signature extends `${string})Ljava/lang/String;`
    ? string
    : void;

/**
 * Calls a static method of the Android app. On other systems it does nothing and returns undefined.
 *
 *     callAndroid('com/vornix/utils/DeviceUtil', 'vibrate', 50);
 */
export function callAndroid<C extends keyof AndroidClasses, M extends keyof AndroidClasses[C] & string>(
  className: C,
  method: M,
  ...methodArguments: ParametersOf<AndroidClasses[C][M]>
) {
  const signature = androidClasses[className][method] as string;
  return native.callAndroid?.(className, method, signature, ...(methodArguments as unknown[])) as
    ReturnTypeOf<AndroidClasses[C][M]> | undefined;
}

/** Calls a static method of the iOS app by its selector. On other systems it does nothing and returns undefined. */
export function callIOS<C extends keyof IOSClasses, S extends keyof IOSClasses[C] & string>(
  className: C,
  selector: S,
  ...methodArguments: IOSClasses[C][S] extends (...methodArguments: infer V) => unknown ? V : never
) {
  return native.callIOS?.(className, selector, ...(methodArguments as unknown[])) as
    (IOSClasses[C][S] extends (...methodArguments: never) => infer R ? R : never) | undefined;
}
