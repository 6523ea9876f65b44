namespace Wrackle.Tests;

/// <summary>Something that must come right by itself once the careless player lets go of the town.</summary>
interface IAftermath
{
    /// <summary>The last orders, with sense for once.</summary>
    void Begin() { }

    /// <summary>At the end of every frame of the day and the night that follow.</summary>
    void Watch() { }

    IEnumerable<string> FindFaults();
}
