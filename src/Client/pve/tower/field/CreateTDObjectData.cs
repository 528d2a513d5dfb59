namespace Client;

/// <summary>Asks for one object of the battle. One that is deployed brings its model along.</summary>
public sealed record CreateTDObjectData(int configId, Vector2 pos, SceneObject? go = null, bool isAlly = true);
