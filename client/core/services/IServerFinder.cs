namespace Tolvix.Core;

/// <summary>Servers on people's own machines come and go with the program that runs them.</summary>
public interface IServerFinder
{
    /// <summary>Makes sure that calls go to one that runs, starting it if need be.</summary>
    Task FindServer();
}
