namespace Client;

/// <summary>Where the running data service takes its tables from.</summary>
public enum DataMode
{
    Binary = 0,
    SQLite = 1,
    Excel = 2,
}

/// <summary>The configuration tables, each loaded at its first query. Records and lists are shared: callers never change them.</summary>
public interface IDataService : IModule
{
    DataMode GetDataMode();

    /// <summary>The record with this key, or null.</summary>
    T? QueryRecord<T>(int id) where T : class;

    /// <summary>The record with these keys in a table that has two, or null.</summary>
    T? QueryRecord<T>(int id1, int id2) where T : class;

    /// <summary>All records in the order of the file; none if the table is absent.</summary>
    List<T> QueryRecords<T>() where T : class;

    /// <summary>Loads a table without building a record. Null if its file is missing, empty or of an unknown kind.</summary>
    ITable<T>? QueryTable<T>() where T : class;

    /// <summary>Forgets the table of a record class, so that the next query reads its file again.</summary>
    void RemoveRecord(Type type);

    /// <summary>Chooses the file that the text table is read from the next time it is loaded.</summary>
    void SetSplitLanguage(int language);
}
