/** What a name is given for: a new role, another name, the end of the opening story. */
export const RoleViewType = { CREATE: 1, RENAMING: 2, STORYRENAMING: 3 } as const;
