namespace Tables;

/// <summary>The look-up that client and server both offer, so that a rule is written once. Records are shared: never change them.</summary>
public interface ITables
{
    /// <summary>The game's global constants.</summary>
    ConfigDefine Config => Get<ConfigDefine>(0);

    /// <summary>The record with this key, or null: for keys that come from outside.</summary>
    T? Find<T>(int id) where T : class;

    T? Find<T>(int id1, int id2) where T : class;

    /// <summary>The record with this key, which the content has to hold.</summary>
    T Get<T>(int id) where T : class =>
        Find<T>(id) ?? throw new KeyNotFoundException($"The table {TableNames.Of(typeof(T))} has no row {id}.");

    /// <summary>All records in the order of the file.</summary>
    IReadOnlyList<T> All<T>() where T : class;
}
