/*
 * Sums one account in four columns; the Add methods all go through one private method, which
 * changes the column and then tells whoever listens.
 */
namespace WrackleGame;

/// <summary>A day's account of food, of drink or of energy.</summary>
[Serializable]
public sealed class DailyReportTableData(float gained = 0, float ingredients = 0, float lost = 0)
{
    public float Gained = gained, Ingredients = ingredients, Lost = lost;

    /// <summary>Salvaged or harvested, not made.</summary>
    public float Found;

    /// <summary>
    /// Kept out of serialization and made at the first request; until then Add has nobody to tell.
    /// </summary>
    [NonSerialized] Signal? _valueUpdatedEvent;

    /// <summary>
    /// Copies the four figures but not the listeners. A null table gives zeros.
    /// </summary>
    public DailyReportTableData(DailyReportTableData? table)
        : this(table?.Gained ?? 0, table?.Ingredients ?? 0, table?.Lost ?? 0) => Found = table?.Found ?? 0;

    public Signal ValueUpdatedEvent => _valueUpdatedEvent ??= new();

    public void AddGained(float amount) => Add(ref Gained, amount);

    public void AddFound(float amount) => Add(ref Found, amount);

    public void AddIngredient(float amount) => Add(ref Ingredients, amount);

    public void AddLost(float amount) => Add(ref Lost, amount);

    /// <summary>
    /// The column comes by reference, so the field itself grows, and it has its new value before
    /// the listeners read it.
    /// </summary>
    void Add(ref float column, float amount)
    {
        column += amount;
        _valueUpdatedEvent?.Raise();
    }
}
