/*
 * Builds one textured quad from a sprite, a pivot and two axes that carry turn and scale, and adds
 * it to the draw list unless the frustum misses it.
 */
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>Four-wide vectors throughout: this runs for tens of thousands of sprites in each frame.</summary>
internal static class SpriteQuad
{
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static void Add(
        DrawList list, Renderer owner, PropertyBlock? properties, Sprite sprite, Vector4 pivot, Vector4 xAxis, Vector4 yAxis, Color32 color)
    {
        // A negated axis mirrors about the pivot: LocalMin.X -0.2 and LocalMax.X 0.8 then span 0.2
        // to -0.8 along the original axis.
        var corner = pivot + xAxis * sprite.LocalMin.X + yAxis * sprite.LocalMin.Y;
        var right = xAxis * (sprite.LocalMax.X - sprite.LocalMin.X);
        var up = yAxis * (sprite.LocalMax.Y - sprite.LocalMin.Y);
        if (!list.Frustum.SeesQuad(corner, right, up))
            return;

        var (min, max) = (sprite.UvMin, sprite.UvMax);
        var quad = list.AddSprite(sprite.Texture, owner.SharedMaterial, properties, owner.Rank, pivot);
        // The corners go round the edge: bottom left, top left, top right, bottom right.
        quad[0] = Vertex.Pack(corner, color, new Vector4(min, 0, 0));
        quad[1] = Vertex.Pack(corner + up, color, new Vector4(min.X, max.Y, 0, 1));
        quad[2] = Vertex.Pack(corner + right + up, color, new Vector4(max, 1, 1));
        quad[3] = Vertex.Pack(corner + right, color, new Vector4(max.X, min.Y, 1, 0));
    }
}
