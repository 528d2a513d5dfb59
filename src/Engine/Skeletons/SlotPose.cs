namespace Engine;

/// <summary>What a slot shows on its bone, and how.</summary>
internal record struct SlotPose(int Bone, string? Attachment, Vector4 Color, bool Additive);
