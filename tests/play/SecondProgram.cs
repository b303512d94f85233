using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.Loader;

namespace Tolvix.Tests;

/// <summary>Somebody else with a program of their own. They act when they are told to, and otherwise just look on.</summary>
public sealed class OtherPerson(string address) : ProgramTest
{
    public string UserId => AccountData.I.UserId;

    protected override string Address => address;

    public void Enter(string name)
    {
        Launch();
        EnterWithGoogle(name);
    }

    public new void Do(string name) => base.Do(name);

    public new void Await(string text) => base.Await(text);

    public void Type(string field, string text)
    {
        Write(field, text);
        Rest();
    }

    public void Look() => World.Step(0.01);
}

/// <summary>
/// Runs a second program in this process. Its code is loaded once more, on a thread of its own, so that the two share nothing
/// but the server. While the second person acts, the first one's program and the server live on.
/// </summary>
sealed class SecondProgram : IDisposable
{
    readonly BlockingCollection<Action<dynamic>> wishes = [];
    readonly Thread thread;
    readonly Action<Func<bool>> live;

    /// <param name="liveUntil">Keeps the first program alive until the condition holds.</param>
    public SecondProgram(string address, Action<Func<bool>> liveUntil)
    {
        live = liveUntil;
        thread = new Thread(() => LookOn(address)) { Name = "Second program" };
        thread.Start();
    }

    /// <summary>Has the other person do something. What goes wrong there is thrown here.</summary>
    public void Let(Action<dynamic> act) => Ask<object?>(person =>
    {
        act(person);
        return null;
    });

    public T Ask<T>(Func<dynamic, T> question)
    {
        var answer = new TaskCompletionSource<T>();
        wishes.Add(person =>
        {
            try
            {
                answer.SetResult(question(person));
            }
            catch (Exception exception)
            {
                answer.SetException(exception);
            }
        });
        live(() => answer.Task.IsCompleted);
        return answer.Task.GetAwaiter().GetResult();
    }

    public void Dispose()
    {
        wishes.CompleteAdding();
        thread.Join();
    }

    void LookOn(string address)
    {
        var code = new OwnCode(typeof(OtherPerson).Assembly.Location);
        var type = code.LoadFromAssemblyPath(typeof(OtherPerson).Assembly.Location).GetType(typeof(OtherPerson).FullName!)!;
        using var person = (IDisposable)Activator.CreateInstance(type, address)!;
        while (!wishes.IsCompleted)
        {
            if (wishes.TryTake(out var wish, 5)) wish(person);
            else ((dynamic)person).Look();
        }
    }

    /// <summary>Everything but the framework's own.</summary>
    sealed class OwnCode(string main) : AssemblyLoadContext("Second program")
    {
        readonly AssemblyDependencyResolver resolver = new(main);

        protected override Assembly? Load(AssemblyName name) => resolver.ResolveAssemblyToPath(name) is { } path ? LoadFromAssemblyPath(path) : null;

        protected override nint LoadUnmanagedDll(string name) => resolver.ResolveUnmanagedDllToPath(name) is { } path ? LoadUnmanagedDllFromPath(path) : 0;
    }
}
