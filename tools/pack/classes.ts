import { dirname, join } from 'node:path';
import { parseSync } from 'vite';
import { perFile, textOf } from './files.ts';

export interface SkinClass {
  name: string;
  file: string;
  /** Public properties that can be set; unset when a base class can't be read. */
  properties: Set<string> | undefined;
  /** Names of the classes that it extends. */
  bases: string[];
}

interface ClassNode {
  name: string;
  file: string;
  isAbstract: boolean;
  base: string | undefined;
  hasOddBase: boolean;
  properties: string[];
}
interface SourceFile {
  classes: Map<string, ClassNode>;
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
  const describe = (node: ClassNode): SkinClass => {
    const properties = new Set(node.properties);
    const bases: string[] = [];
    let isKnown = true;
    for (let at: ClassNode | undefined = node; at; ) {
      if (at.hasOddBase) isKnown = false;
      if (!at.base) break;
      bases.push(at.base);
      at = find(at.file, at.base);
      if (!at) isKnown = false;
      for (const property of at?.properties ?? []) properties.add(property);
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
    properties: node.body.body.filter(isSettable).map((member: any) => member.key.name),
  };
}

function isSettable(member: any) {
  if (member.static || member.computed || member.key?.type !== 'Identifier') return false;
  if (member.accessibility === 'private' || member.accessibility === 'protected' || member.readonly) return false;
  if (member.type.endsWith('MethodDefinition')) return member.kind === 'set';
  return /(PropertyDefinition|AccessorProperty)$/.test(member.type);
}
