/*
 * Finds anew what overlaps each watched trigger and compares it with the set remembered for the
 * scene. Left is raised before Entered, and the set is updated before each signal. The shared
 * Found list is cleared for every trigger.
 */
namespace Keel;

/// <summary>Tells triggers, after each physics step, which bodies' colliders came in and went out.</summary>
static class Triggers
{
    sealed class State
    {
        public readonly Dictionary<Collider, HashSet<Collider>> Inside = [];
        public readonly List<Collider> Found = [];
    }

    static readonly PerScene<State> Current = new(() => new());

    public static void Compare()
    {
        var state = Current.Value;
        // A trigger joins once either signal has a count above zero, and stays until it is found
        // inactive.
        foreach (var trigger in Physics.All)
            if (trigger.IsTrigger && trigger.Entered.Count + trigger.Left.Count > 0) state.Inside.TryAdd(trigger, []);
        if (state.Inside.Count == 0) return;
        foreach (var (trigger, inside) in state.Inside.ToArray())
        {
            state.Found.Clear();
            // An inactive trigger leaves Found empty, so Left is raised for everything still
            // inside.
            if (trigger.IsActiveAndEnabled) Physics.FindOverlaps(trigger, state.Found);
            else state.Inside.Remove(trigger);
            state.Found.RemoveAll(collider => collider.IsTrigger || !collider.GetInParents<Body>().Exists());
            foreach (var gone in inside.Except(state.Found).ToArray())
            {
                inside.Remove(gone);
                trigger.Left.Raise(gone);
            }
            foreach (var came in state.Found.ToArray())
                if (inside.Add(came)) trigger.Entered.Raise(came);
        }
    }
}
