using System.Collections.Concurrent;
using System.Diagnostics;

namespace Server.Tests;

/// <summary>The server as players start it, in a process that can be killed.</summary>
internal sealed class ServerProcess : IDisposable
{
    private readonly Process _process;

    /// <summary>Returns when it is ready for players.</summary>
    public ServerProcess(string folder)
    {
        var program = Path.Combine(AppContext.BaseDirectory, "Server.dll");
        _process = Process.Start(new ProcessStartInfo("dotnet", [program, "--port", "0", "--data", folder, "--developer"])
        {
            RedirectStandardOutput = true, RedirectStandardError = true,
        })!;
        _process.ErrorDataReceived += (_, line) => Complaints.Enqueue(line.Data ?? "");
        _process.BeginErrorReadLine();
        var greeting = _process.StandardOutput.ReadLine() ?? "";
        Assert.True(greeting.StartsWith("Listening on", StringComparison.Ordinal), string.Join('\n', Complaints));
        Port = int.Parse(greeting.Split(' ')[2].Split(':')[1]);
    }

    public int Port { get; }

    public ConcurrentQueue<string> Complaints { get; } = [];

    /// <summary>As a player ends it.</summary>
    public void Stop()
    {
        Process.Start("kill", $"{_process.Id}").WaitForExit();
        _process.WaitForExit();
    }

    /// <summary>Without any warning, and waits until all that it has complained of is there.</summary>
    public void Kill()
    {
        _process.Kill();
        _process.WaitForExit();
    }

    public void Dispose()
    {
        Kill();
        _process.Dispose();
    }
}
