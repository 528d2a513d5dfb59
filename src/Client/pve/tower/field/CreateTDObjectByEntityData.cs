namespace Client;

/// <summary>A bullet that was fired and has no model yet.</summary>
public readonly record struct CreateTDObjectByEntityData(EcsEntity e, Vector2 pos, int configId);
