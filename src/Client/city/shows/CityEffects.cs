namespace Client;

/// <summary>The effects that play over cities and their buildings.</summary>
public static class CityEffects
{
    public const string Dust = "build_3003", LevelUp = "build_3004", NewAge = "build_3006";

    /// <summary>Every effect that plays once has ended by then.</summary>
    private const float Lifetime = 12;

    /// <summary>Plays an effect once at a place of the world.</summary>
    public static void AddEffect(string name, Vector3 position, Action<SceneObject>? added = null) =>
        CoreUtils.assetService.Instantiate(name, effect =>
        {
            (effect.Name, effect.Position, effect.LocalScale) = (name, position, Vector3.One);
            effect.SetActive(true);
            Timer.Start(Lifetime, () => CoreUtils.assetService.Destroy(effect), owner: effect);
            added?.Invoke(effect);
        });

    /// <summary>Puts an effect under an object, from where the caller removes it. Nothing comes if that object has gone.</summary>
    public static void AddEffect(string name, SceneObject target, Action<SceneObject>? added = null) =>
        ClientUtils.UIAddEffect(name, target, added);

    public static SceneObject? GetEffect(string name, SceneObject? target) => target.OrNull()?.Find(name);

    public static void LiftOff(Vector3 position) => AddSounding(RS.Cityfly, position, AudioEvent.MapCityMove);

    public static void Land(Vector3 position) => AddSounding(RS.CityDown, position, AudioEvent.MapCityMoveDown);

    /// <summary>Makes the city show the effects of its statuses, and no others.</summary>
    public static void AddBuffEffect(CityObjData? city)
    {
        if (city?.go is not { } root)
            return;

        var buffs = Proxy<CityBuffProxy>();
        var holder = city.transform_buffEffect = city.transform_buffEffect.OrNull() ?? NewHolder("buffEffect", root);
        var wanted = buffs.GetEffectBuff(city.rid).ConvertAll(status => status.effect);
        foreach (var name in wanted.Where(name => holder.Find(name) == null))
        {
            AddEffect(name, holder, effect =>
            {
                if (buffs.HasType2Buff(city.rid) && city.cityType2BuffEffect.IsMissing())
                    city.cityType2BuffEffect = effect;
                else
                    CoreUtils.assetService.Destroy(effect);
            });
        }

        if (!buffs.HasType2Buff(city.rid))
            city.RemoveType2CityBuffEffect();
        foreach (var shown in holder.Children)
        {
            if (!wanted.Contains(shown.Name))
                CoreUtils.assetService.Destroy(shown);
        }
    }

    /// <summary>A parent for effects in a city's middle. Unlike the city it is not turned.</summary>
    internal static SceneObject NewHolder(string name, SceneObject root) => new(name, root) { Angles = Vector3.Zero };

    /// <summary>A child of a city that keeps its template's place and scale.</summary>
    internal static void Load(string name, SceneObject parent, Action<SceneObject> loaded) =>
        CoreUtils.assetService.Instantiate(name, made =>
        {
            if (parent.IsMissing())
            {
                CoreUtils.assetService.Destroy(made);
                return;
            }

            made.SetParent(parent);
            made.Name = name;
            loaded(made);
        });

    private static void AddSounding(string name, Vector3 position, AudioEvent sound) =>
        AddEffect(name, position, effect => AudioManager.Instance.Play3DSound(sound, effect));
}
