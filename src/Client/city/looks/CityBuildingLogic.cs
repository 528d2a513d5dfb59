namespace Client;

/// <summary>On the root of a building's model: the parts of it that the city changes. Its main picture is the child "sprite".</summary>
public sealed class CityBuildingLogic : Component
{
    public const string CityBuildingAniDefaultState = "idle";
    public const string CityBuildingAniState1 = "Ani_City_building_1", CityBuildingAniState2 = "Ani_City_building_2";

    public SceneObject? UpGradeIcon;
    public BoxCollider[] Colliders = [];

    /// <summary>These take the city's colour.</summary>
    public SpriteRenderer?[] EnableChangeColorParts = [];
    public SceneObject[] m_cityWallObjects = [];

    /// <summary>These are shown and hidden together.</summary>
    public SceneObject[] m_activeChildren = [];

    private const string MainSprite = "sprite";

    private Vector3[]? m_colliderPlaces;

    /// <summary>All that follow the building's material: its own sprite first, then those of its scaffold.</summary>
    public List<MaskSprite?> MaskSprites { get; } = [];

    public Animator? BuildingAnimator => Get<Animator>();

    public static void SetColliderYOffsetS(CityBuildingLogic? logic, float y) => logic.OrNull()?.SetColliderYOffset(y);

    public static void SetChildrenColorS(CityBuildingLogic? logic, Color color) => logic.OrNull()?.SetChildrenColor(color);

    public void ShowUpgradeIcon(bool isShown) => UpGradeIcon?.SetActive(isShown);

    public void SetChildrenActive(bool isActive) => Array.ForEach(m_activeChildren, child => child.SetActive(isActive));

    public void SetColliderEnabled(bool isEnabled) => Array.ForEach(Colliders, collider => collider.Enabled = isEnabled);

    /// <summary>Measured from where the colliders stood at first, so offsets do not add up.</summary>
    public void SetColliderYOffset(float y)
    {
        m_colliderPlaces ??= Array.ConvertAll(Colliders, collider => collider.Object.LocalPosition);
        for (var i = 0; i < Colliders.Length; i++)
            Colliders[i].Object.LocalPosition = m_colliderPlaces[i] + new Vector3(0, y, 0);
    }

    public void SetChildrenColor(Color color)
    {
        foreach (var part in EnableChangeColorParts.Concat(m_cityWallObjects.Select(piece => piece.Get<Renderer>())))
            part.OrNull()?.Properties.SetColor("_Color_1", color);
    }

    public SpriteRenderer? FindBuildSprite() => Object.Find(MainSprite)?.Get<SpriteRenderer>();

    public MaskSprite? FindBuildMaskSprite()
    {
        if (MaskSprites.Count == 0 && Object.Find(MainSprite) is { } sprite)
            MaskSprites.Add(sprite.Get<MaskSprite>());
        return MaskSprites.FirstOrDefault();
    }

    public void InitMaskSprite() => FindBuildMaskSprite();

    /// <summary>Lets another sprite follow the building.</summary>
    public void SetMaskSprite(MaskSprite? sprite)
    {
        InitMaskSprite();
        if (sprite != null)
            MaskSprites.Add(sprite);
    }

    public void RemoveOtherSpriteMasks()
    {
        if (MaskSprites.Count > 1)
            MaskSprites.RemoveRange(1, MaskSprites.Count - 1);
    }

    public bool IsRoad() => FindBuildMaskSprite() is { isRoad: true };

    public void SetMaskSpriteFloat(string name, float value) => LiveSprites().ForEach(sprite => sprite.SetFloat(name, value));

    public void SetCanChangeLight(bool canChange) => LiveSprites().ForEach(sprite => sprite.SetCanChangeLight(canChange));

    /// <summary>The callback comes when all of its sprites have the material.</summary>
    public void UpdatedMaterial(string assetName, Action? callback = null, int newOrder = -1)
    {
        var sprites = LiveSprites();
        var awaited = sprites.Count + 1;
        sprites.ForEach(sprite => sprite.UpdatedMaterial(assetName, Count, newOrder));
        Count();

        void Count()
        {
            if (--awaited == 0)
                callback?.Invoke();
        }
    }

    public void PlayBuildingSelectedAnim() => BuildingAnimator?.Play(CityBuildingAniState1, normalizedTime: 0);

    public void PlayBuildingLvUpAnim() => BuildingAnimator?.Play(CityBuildingAniState2, normalizedTime: 0);

    public void StopBuildingAnim() => BuildingAnimator?.Play(CityBuildingAniDefaultState);

    /// <summary>A destroyed one means that the scaffold has gone, so the list shrinks to the building's own.</summary>
    private List<MaskSprite> LiveSprites()
    {
        InitMaskSprite();
        var live = MaskSprites.Where(sprite => sprite.Exists()).OfType<MaskSprite>().ToList();
        if (live.Count < MaskSprites.Count)
            RemoveOtherSpriteMasks();
        return live;
    }
}
