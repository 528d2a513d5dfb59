namespace Client;

/// <summary>One of the parts into which the showing of marches on the map is split.</summary>
public interface IBaseHandler
{
    /// <summary>All handlers exist by now, but those after this one are not initialised yet.</summary>
    void Init();

    /// <summary>Forgets what is on the map. The handler goes on working without another <see cref="Init"/>.</summary>
    void Clear();
}
