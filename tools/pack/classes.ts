import { dirname, join } from 'node:path';
import { parseSync } from 'vite';
import { perFile, textOf } from './files.ts';

export interface SkinClass {
  name: string;
  file: string;
  /** Public properties that can be set, with the words that those of a fixed choice take; unset when a base class can't be read. */
  properties: Map<string, readonly string[] | undefined> | undefined;
  /** Names of the classes that it extends. */
  bases: string[];
}

interface ClassNode {
  name: string;
  file: string;
  isAbstract: boolean;
  base: string | undefined;
  hasOddBase: boolean;
  properties: { name: string; type: any }[];
}
interface SourceFile {
  classes: Map<string, ClassNode>;
  /** Named types, and the keys of constant objects. */
  types: Map<string, any>;
  keys: Map<string, string[]>;
  /** Local name to the file and name that it comes from. */
  imports: Map<string, { file: string; name: string }>;
  registered: { tag: string; local: string }[];
}

const REGISTRATION = /registerSkinClass\(\s*['"]([\w.]+)['"]\s*,\s*(\w+)\s*\)/g;
const ROOTS = ['DisplayObject', 'Layout'];

/** The classes that skins may use: those of the engine and those registered with `registerSkinClass`. */
export function findSkinClasses(files: string[]): Map<string, SkinClass> {
  const sources = new Map<string, SourceFile>();
  const sourceOf = (file: string) => {
    let source = sources.get(file);
    if (!source) sources.set(file, (source = readSource(file)));
    return source;
  };
  const find = (file: string, name: string): ClassNode | undefined => {
    const own = sourceOf(file).classes.get(name);
    if (own) return own;
    const from = sourceOf(file).imports.get(name);
    return from && files.includes(from.file) ? find(from.file, from.name) : undefined;
  };
  /** The words that a type takes; none for types of another kind. */
  const wordsOf = (type: any, file: string): string[] | undefined => {
    if (type?.type === 'TSLiteralType') return typeof type.literal.value === 'string' ? [type.literal.value] : undefined;
    if (type?.type === 'TSUnionType') {
      const parts = type.types.map((part: any) => wordsOf(part, file));
      return parts.includes(undefined) ? undefined : parts.flat();
    }
    const isKeys = type?.type === 'TSTypeOperator' && type.operator === 'keyof';
    const name = isKeys ? type.typeAnnotation.exprName?.name : type?.typeName?.name;
    if (!name) return undefined;
    const from = sourceOf(file).imports.get(name) ?? { file, name };
    if (!files.includes(from.file)) return undefined;
    return isKeys ? sourceOf(from.file).keys.get(from.name) : wordsOf(sourceOf(from.file).types.get(from.name), from.file);
  };
  const describe = (node: ClassNode): SkinClass => {
    const properties = new Map<string, readonly string[] | undefined>();
    const add = ({ file, properties: own }: ClassNode) => {
      for (const { name, type } of own) if (!properties.has(name)) properties.set(name, wordsOf(type, file));
    };
    add(node);
    const bases: string[] = [];
    let isKnown = true;
    for (let at: ClassNode | undefined = node; at; ) {
      if (at.hasOddBase) isKnown = false;
      if (!at.base) break;
      bases.push(at.base);
      at = find(at.file, at.base);
      if (!at) isKnown = false;
      if (at) add(at);
    }
    return { name: node.name, file: node.file, properties: isKnown ? properties : undefined, bases };
  };

  const classes = new Map<string, SkinClass>();
  for (const file of files) {
    const inEngine = file.startsWith('src/engine/');
    if (!inEngine && !textOf(file).includes('registerSkinClass(')) continue;
    for (const node of inEngine ? sourceOf(file).classes.values() : []) {
      const found = describe(node);
      if (!node.isAbstract && found.bases.some((base) => ROOTS.includes(base))) classes.set(node.name, found);
    }
    for (const { tag, local } of sourceOf(file).registered) {
      const node = find(file, local);
      if (node) classes.set(tag, describe(node));
    }
  }
  return classes;
}

const readSource = perFile((file): SourceFile => {
  const text = textOf(file);
  const source: SourceFile = {
    classes: new Map(),
    types: new Map(),
    keys: new Map(),
    imports: new Map(),
    registered: [...text.matchAll(REGISTRATION)].map(([, tag, local]) => ({ tag, local })),
  };
  for (const node of parseSync(file, text, { lang: 'ts' }).program.body as any[]) {
    if (node.type === 'ImportDeclaration' && node.source.value.startsWith('.')) {
      const from = join(dirname(file), node.source.value);
      for (const { type, local, imported } of node.specifiers) {
        if (type === 'ImportSpecifier') source.imports.set(local.name, { file: from, name: imported.name });
      }
    }
    const declared = node.declaration ?? node;
    if (declared.type === 'ClassDeclaration' && declared.id) {
      source.classes.set(declared.id.name, readClass(declared, file));
    }
    if (declared.type === 'TSTypeAliasDeclaration') source.types.set(declared.id.name, declared.typeAnnotation);
    for (const { id, init } of declared.type === 'VariableDeclaration' ? declared.declarations : []) {
      const { properties } = init?.expression ?? init ?? {};
      if (properties && id.name) source.keys.set(id.name, properties.flatMap(({ key }: any) => (key ? String(key.name ?? key.value) : [])));
    }
  }
  return source;
});

function readClass(node: any, file: string): ClassNode {
  const base = node.superClass;
  return {
    name: node.id.name,
    file,
    isAbstract: node.abstract === true,
    base: base?.type === 'Identifier' ? base.name : undefined,
    hasOddBase: Boolean(base) && base.type !== 'Identifier',
    properties: node.body.body.filter(isSettable).map((member: any) => (
      { name: member.key.name, type: (member.value?.params?.[0] ?? member).typeAnnotation?.typeAnnotation }
    )),
  };
}

function isSettable(member: any) {
  if (member.static || member.computed || member.key?.type !== 'Identifier') return false;
  if (member.accessibility === 'private' || member.accessibility === 'protected' || member.readonly) return false;
  if (member.type.endsWith('MethodDefinition')) return member.kind === 'set';
  return /(PropertyDefinition|AccessorProperty)$/.test(member.type);
}
