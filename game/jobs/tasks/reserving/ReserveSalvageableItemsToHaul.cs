using System.Collections;

namespace WrackleGame;

/// <summary>Lets the project's salvage target choose the drifter's load.</summary>
public sealed class ReserveSalvageableItemsToHaul : SalvageTaskBase
{
    public override TaskType Type => TaskType.ReserveSalvageableItemsToHaul;
    public override bool DoYieldReturn => false;

    public override IEnumerator RunTaskCoroutine(Agent agent, Project project)
    {
        FillItemsToSalvage();
        yield break;
    }
}
