/*
 * Changes the ground's look with the zoom: one component sets a texture per level, another chooses
 * between two materials and fills in shader values, and a third looks up a tile's material by
 * level. The first two apply their look once on spawning and then when IsLodChanged reports a
 * change, skipping other zoom updates. Setting OffsetPos refreshes the large plane as well.
 */
namespace Client;

/// <summary>Gives the ground a texture for each level.</summary>
public sealed class LevelDetailMapDynamicGround : LevelDetailBase
{
    public Texture[] m_lod_texture_array = [];

    public override void UpdateLod()
    {
        if (IsLodChanged())
            ShowTexture();
    }

    protected override void OnSpawnAction()
    {
        base.OnSpawnAction();
        ShowTexture();
    }

    private void ShowTexture()
    {
        // A level outside the array, or an empty slot in it, yields null and leaves the present
        // texture in place.
        if (m_lod_texture_array.ElementAtOrDefault(GetCurrentLodLevel()) is { } texture)
            Get<Renderer>()?.SharedMaterial.SetTexture("_MainTex", texture);
    }
}

/// <summary>Gives the large ground plane its near or far material, and its place in the map's texture.</summary>
public sealed class LevelDetailMapGround : LevelDetailBase
{
    public Material? m_material_high, m_material_low;
    public float m_gross_factor_high = 1, m_gross_factor_low = 2;

    [NotCopied]
    public Vector2 OffsetPos
    {
        get;
        set
        {
            field = value;
            UpdateMat();
        }
    }

    public override void UpdateLod()
    {
        if (IsLodChanged())
            UpdateMat();
    }

    protected override void OnSpawnAction()
    {
        base.OnSpawnAction();
        UpdateMat();
    }

    private void UpdateMat()
    {
        if (Get<Renderer>() is not { } renderer || m_lod_array is not [var threshold, ..])
            return;

        // Only the first entry of m_lod_array decides: with 500, a distance of 499 is near and 500
        // is already far.
        var isNear = LodDistance < threshold;
        // A material that is not set leaves the renderer with the one it has.
        renderer.SharedMaterial = (isNear ? m_material_low : m_material_high) ?? renderer.SharedMaterial;
        renderer.Properties.SetFloat("_Col_X", OffsetPos.X);
        renderer.Properties.SetFloat("_Row_Y", OffsetPos.Y);
        renderer.Properties.SetFloat("_Gross_factor", isNear ? m_gross_factor_low : m_gross_factor_high);
    }
}

/// <summary>The materials of a whole tile at the far levels.</summary>
public sealed class LodTileMaterialHelper : Component
{
    public Material? lod2, lod3, lod4, lod5;

    public Material? GetMaterial(int level) => level switch { 2 => lod2, 3 => lod3, 4 => lod4, 5 => lod5, _ => null };
}
