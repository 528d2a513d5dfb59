namespace Client;

/// <summary>The data service of a normal build: it reads the shipped table files.</summary>
public class DataServiceBinary : DataService
{
    public override DataMode GetDataMode() => DataMode.Binary;

    protected override ITable<T>? CreateTable<T>() where T : class => TableBinaryHelper.LoadTable<T>();
}
