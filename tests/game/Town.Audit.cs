using System.Runtime.ExceptionServices;
using WrackleGame;

namespace Wrackle.Tests;

// The audit at the end of every test. What it checks is in Books.
public sealed partial class Town
{
    Books? _books;
    Exception? _failure;

    static List<Inventory> Inventories => Books.Inventories;

    public List<string> FindFaults() => _books?.FindFaults() ?? [];

    /// <summary>For the middle of a test; its end is audited anyway.</summary>
    public void AssertBooksAreRight()
    {
        var faults = FindFaults();
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    public override void Dispose()
    {
        AppDomain.CurrentDomain.FirstChanceException -= NoteFailure;
        List<string> faults;
        try { faults = [.. FindFaults(), .. TakeLog().Select(entry => $"Logged: {entry}")]; }
        finally { base.Dispose(); }
        // Failing here hides the exception that is ending the test, so that one is told again.
        if (faults.Count > 0) Assert.Fail(string.Join('\n', [$"{_failure}", .. faults.Distinct().Take(20)]).Trim());
    }

    void StartWatching()
    {
        AppDomain.CurrentDomain.FirstChanceException += NoteFailure;
        _books = new();
    }

    void NoteFailure(object? sender, FirstChanceExceptionEventArgs thrown) => _failure = thrown.Exception;
}
