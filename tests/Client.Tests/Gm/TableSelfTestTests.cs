/*
 * Runs the table self-test after a boot and expects exactly its two summary lines, so one further
 * logged complaint fails it.
 */
namespace Client.Tests;

public sealed class TableSelfTestTests : ClientTest
{
    [Fact]
    public void Every_table_loads_and_converts_without_a_complaint()
    {
        Boot();
        var before = Logged.Length;

        TableTest.TestTable();

        var lines = Logged[before..];
        Assert.Equal(2, lines.Length);
        Assert.Contains("LoadAllTable:", lines[0]);
        Assert.Contains("ConvertAllTable:", lines[1]);
    }
}
