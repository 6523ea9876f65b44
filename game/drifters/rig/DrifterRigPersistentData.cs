namespace WrackleGame;

/// <summary>
/// A drifter's own look, never one worn over it. It names the pieces themselves, so that a look's lists may grow or be reordered.
/// </summary>
[Serializable]
public sealed class DrifterRigPersistentData
{
    public int AttributeVariation;

    /// <summary>By slot, the index of the definition; -1 for none.</summary>
    public int[] Parts, Colors;

    public DrifterRigPersistentData(Agent agent)
    {
        var (look, chosen) = (agent.Descriptor.LookProperties, agent.Descriptor.LookIndices);
        AttributeVariation = agent.DrifterRig.AttributeVariation;
        Colors = [.. DrifterLookSlots.Colors.Select(slot => look[slot].GetValueOrNull(chosen[slot]).GetPersistentIndex())];
        Parts = [.. DrifterLookSlots.Parts.Select(slot => look[slot].GetValueOrNull(chosen[slot]).GetPersistentIndex())];
    }
}
