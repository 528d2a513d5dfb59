namespace Client;

/// <summary>The title card of a chapter. Its template holds picture and words, and a tap beside it closes it.</summary>
public sealed class UI_IF_TaskChapterMediator(SceneObject go) : WindowMediator<UI_IF_TaskChapterView>(go);
