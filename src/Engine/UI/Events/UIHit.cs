namespace Engine.UI;

/// <summary>One element under a screen point, with the camera that shows it. The default value is "nothing hit".</summary>
public readonly record struct UIHit(SceneObject? Object, Camera? Camera);
