namespace Client;

/// <summary>
/// The figures of one kind in a city, by their machines. They load over several frames; what arrives after a removal is given back.
/// </summary>
internal sealed class CityNpcGroup<T>(CityObjData city) where T : MonoFSM, new()
{
    private int m_ticket;

    /// <summary>In the order of their arrival.</summary>
    public List<T> Members { get; } = [];

    /// <summary>Figures were asked for since the last removal, whether they have arrived or not.</summary>
    public bool IsCreated { get; private set; }

    /// <summary>Loads the shell, then the model's frames, then the model; joins them; and hands over the new machine.</summary>
    public void Load(string name, string model, Action<T, CityNpc> arrived)
    {
        var (assets, ticket) = (CoreUtils.assetService, m_ticket);
        IsCreated = true;
        assets.InstantiateSlowly(CityNpc.Template, shell =>
        {
            // It waits unseen, and goes with the city if that goes first.
            shell.SetActive(false);
            if (IsStale() || shell.IsMissingAsset || TroopLodMgr.Instance is not { } frames)
            {
                assets.Destroy(shell);
                return;
            }

            shell.Name = name;
            shell.SetParent(city.go);
            frames.LoadSpriteAniConfig(model, () => assets.InstantiateSlowly(model, unit => Join(shell, unit)));
        });

        bool IsStale() => ticket != m_ticket || city.go == null;

        void Join(SceneObject shell, SceneObject unit)
        {
            if (unit.IsMissingAsset)
                Log.Error("兵种模型丢失 " + model);
            if (IsStale() || shell.IsMissing() || unit.IsMissingAsset || shell.Get<CityNpc>() is not { } figure)
            {
                assets.Destroy(unit);
                assets.Destroy(shell.OrNull());
                return;
            }

            shell.SetActive(true);
            CityNpc.InitCityNPC(figure, unit, city.cityColor);
            Members.Add(shell.Add<T>());
            arrived(Members[^1], figure);
        }
    }

    public void Show(bool isShown)
    {
        foreach (var member in Members)
            member.OrNull()?.Object.SetActive(isShown);
    }

    public void Recolor(Color color) =>
        Members.ForEach(member => member.OrNull()?.Get<CityNpc>()?.m_animation_base?.UpdateUnitColor(color, SpriteAniBase.KeepSorting));

    public void Remove(Predicate<T> isGoing)
    {
        Members.FindAll(isGoing).ForEach(member => member.OrNull()?.Get<CityNpc>()?.Remove());
        Members.RemoveAll(isGoing);
    }

    public void RemoveAll()
    {
        (m_ticket, IsCreated) = (m_ticket + 1, false);
        Remove(_ => true);
    }
}
