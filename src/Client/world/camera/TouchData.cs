namespace Client;

/// <summary>A touch on the scene, in pixels. The names are empty where it has hit nothing.</summary>
public readonly record struct Touche3DData(int x, int y, string parentName, string colliderName);

public sealed record TouchCollider(Vector3 ColliderPoint, string ColliderName);

/// <summary>A touch and what it has picked. The list is filled anew for the next touch: whoever keeps it makes a copy.</summary>
public sealed record TouchColliderData(int X, int Y, List<TouchCollider> TouchColliders);
