import { readFileSync, writeFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { format, resolveConfig } from 'prettier';
import protobuf from 'protobufjs';

/**
 * Generates the client's protocol code from the .proto files. Run `node resources/Proto/compile.js` after each change.
 * - messages.ts: types of the messages that the server sends
 * - requests.ts: types of the messages that the client sends
 * - schema.ts: the fields of every message, for the codec
 */
const SCHEMAS = ['commonproto', 'roomproto', 'zoneproto', 'activity'];
const PACKAGE = '.proto.';
const FILE_HEADER = '// Made from resources/Proto by its compile.js: change the schemas and run it again.\n';

const resolvePath = (file) => fileURLToPath(new URL(file, import.meta.url));

/**
 * Messages that the client sends. The prefix usually shows the direction: C2S means "client to server". The client also
 * sends two of the S2C messages.
 */
const SENT_MESSAGES = /^(C2S_|Common_|S2C_(Dotask|ClaimTaskgroup)$)/;
const RECEIVED_MESSAGES = /^(?!C2S_)/;

/**
 * Fields that contain the server's card ids. They get a separate type because the client uses different ids for cards.
 */
const CARD_FIELDS =
  /^([CS]2[CS]_Rummy_\w+|Group)(\.\w+)?\.(card|cards|commonCard|upcardCard|topdiscard|needs)$/;

export function readSchemas() {
  const root = new protobuf.Root();
  for (const schema of SCHEMAS)
    protobuf.parse(readFileSync(resolvePath(`${schema}.proto`), 'utf8'), root, {
      keepCase: true,
      alternateCommentMode: true,
      preferTrailingComment: true,
    });
  root.resolveAll();
  return root;
}

const getShortName = (type) => type.fullName.slice(PACKAGE.length);

/** Returns the messages whose names match `namePattern`, and all types that they contain. */
function findReachableTypes(messages, namePattern) {
  const foundTypes = new Set();
  const addType = (type) => {
    if (foundTypes.has(type)) return;
    foundTypes.add(type);
    for (const field of type.fieldsArray) if (field.resolvedType) addType(field.resolvedType);
    if (type.parent instanceof protobuf.Type) addType(type.parent);
  };
  messages.filter(({ name }) => namePattern.test(name)).forEach(addType);
  return foundTypes;
}

const formatComment = ({ comment }) => (comment ? `/** ${comment.replace(/\s+/g, ' ')} */\n` : '');

const SCALARS = { string: 'string', bool: 'boolean' };

function getValueType(field, longType) {
  if (field.resolvedType) return getShortName(field.resolvedType);
  if (field.type === 'int64') return longType;
  if (CARD_FIELDS.test(getShortName(field))) return 'WireCardId';
  return SCALARS[field.type] ?? 'number';
}

function formatReceivedField(field) {
  const type = getValueType(field, 'number');
  if (field.repeated) return `${field.name}: KeyedList<${type}>;`;
  return `${field.name}: ${type}${field.required ? '' : ' | null'};`;
}

function formatSentField(field) {
  const type = getValueType(field, 'Long');
  if (field.repeated) return `${field.name}?: readonly ${type}[];`;
  return field.required ? `${field.name}: ${type};` : `${field.name}?: ${type} | null;`;
}

function formatInterface(type, includedTypes, formatField) {
  const fields = type.fieldsArray.map((field) => formatComment(field) + formatField(field));
  const nestedTypes = type.nestedArray.filter((inner) => includedTypes.has(inner));
  const lines = [`${formatComment(type)}export interface ${type.name} {`, ...fields, '}'];
  if (nestedTypes.length) {
    const nestedInterfaces = nestedTypes.map((inner) => formatInterface(inner, includedTypes, formatField));
    lines.push(`export namespace ${type.name} {`, ...nestedInterfaces, '}');
  }
  return lines.join('\n');
}

/**
 * Describes a message in one string, with the name, label, type and number of each field. The labels are `*` repeated,
 * `!` required and `?` optional. The codec parses the string when it first uses the message.
 */
function formatSchema(type) {
  const fields = type.fieldsArray.map((field) => {
    const ruleSign = field.repeated ? '*' : field.required ? '!' : '?';
    return `${field.name}${ruleSign}${field.resolvedType ? getShortName(field.resolvedType) : field.type}=${field.id}`;
  });
  return [`'${getShortName(type)}': '${fields.join(' ')}',`, ...type.nestedArray.flatMap(formatSchema)];
}

function formatTypes(interfaceName, messages, namePattern, formatField) {
  const includedTypes = findReachableTypes(messages, namePattern);
  const shownTypes = messages.filter((type) => includedTypes.has(type));
  return [
    ...shownTypes.flatMap((type) => [formatInterface(type, includedTypes, formatField), '']),
    `/** Every message by its name. */\nexport interface ${interfaceName} {`,
    ...shownTypes.map(({ name }) => `${name}: ${name};`),
    '}',
  ];
}

/** Returns the path and the content of each generated file. */
export async function generateFiles() {
  const messages = readSchemas().lookup(PACKAGE.slice(1, -1)).nestedArray;
  const files = {
    messages: [
      "import type { WireCardId } from '#data/cards';",
      "import type { KeyedList } from '#data/TableUtil';",
      ...formatTypes('Messages', messages, RECEIVED_MESSAGES, formatReceivedField),
    ],
    requests: [
      "import type { WireCardId } from '#data/cards';",
      '/** 64-bit numbers, such as user ids, may also be given as decimal text. */',
      'export type Long = number | string;',
      ...formatTypes('Requests', messages, SENT_MESSAGES, formatSentField),
    ],
    schema: ['export const schema = {', ...messages.flatMap(formatSchema), '};'],
  };
  const options = { ...(await resolveConfig(resolvePath('compile.js'))), parser: 'typescript' };
  return Promise.all(
    Object.entries(files).map(async ([name, parts]) => ({
      file: resolvePath(`../../src/network/protocol/generated/${name}.ts`),
      text: await format([FILE_HEADER, ...parts].join('\n'), options),
    })),
  );
}

if (process.argv[1] === resolvePath('compile.js'))
  for (const { file, text } of await generateFiles()) writeFileSync(file, text);
