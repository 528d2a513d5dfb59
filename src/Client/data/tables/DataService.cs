namespace Client;

/// <summary>Keeps the loaded tables and passes queries on to them. Subclasses say where a table comes from.</summary>
public abstract class DataService : Module, IDataService
{
    private static int s_language = (int)SystemLanguage.Unknown;

    // Null marks a class without a table, whose file is not looked for again.
    private readonly Dictionary<Type, object?> m_tables = [];

    public static string GetTableName(Type type) => TableNames.Of(type, s_language);

    public override void Init()
    {
        TableLog.Info = Log.Info;
        TableLog.Error = Log.Error;
        CoreUtils.assetService.WaitInitAsync(() =>
        {
            if (Prepare())
                OnInitialized();
        });
    }

    public override void Shut()
    {
        base.Shut();
        m_tables.Clear();
    }

    public abstract DataMode GetDataMode();

    public virtual T? QueryRecord<T>(int id) where T : class => QueryTable<T>()?.QueryRecord(id);

    public virtual T? QueryRecord<T>(int id1, int id2) where T : class => QueryTable<T>()?.QueryRecord(id1, id2);

    public virtual List<T> QueryRecords<T>() where T : class => QueryTable<T>()?.QueryRecords() ?? [];

    public virtual ITable<T>? QueryTable<T>() where T : class
    {
        if (!m_tables.TryGetValue(typeof(T), out var table))
            m_tables[typeof(T)] = table = CreateTable<T>();
        return (ITable<T>?)table;
    }

    public virtual void RemoveRecord(Type type) => m_tables.Remove(type);

    public virtual void SetSplitLanguage(int language) => s_language = language;

    /// <summary>Whatever must happen before the first query. False keeps the module from reporting that it is ready.</summary>
    protected virtual bool Prepare() => true;

    /// <summary>Builds the table of a record class from its file; null if there is none.</summary>
    protected abstract ITable<T>? CreateTable<T>() where T : class;
}
