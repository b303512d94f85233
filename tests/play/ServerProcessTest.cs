namespace Tolvix.Tests;

/// <summary>The whole program with the server as a process of its own, which each test starts.</summary>
public abstract class ServerProcessTest : ProgramTest
{
    private protected ServerProcess Process { get; } = new();

    protected override string Address => Process.Address;

    public override void Dispose()
    {
        // Also of a test that failed, no server may be left.
        using (Process) base.Dispose();
    }
}
