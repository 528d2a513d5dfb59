namespace Client;

/// <summary>The hint shown during a long drag on the map. Its text is the template's.</summary>
public sealed class UI_Common_DownTipsMediator(SceneObject viewComponent) : WindowMediator<UI_Common_DownTipsView>(viewComponent);
