namespace WrackleGame;

/// <summary>Holds items without a project, as a med pod does its medicine; they are not taken for stuck.</summary>
public interface IItemReserver
{
    bool HasItemReserved(Item item);
}
