/*
 * Mirrors the guide's contents file as records and turns them into category pages, appended to the
 * caller's list in file order. Absent arrays count as empty.
 */
namespace WrackleGame;

/// <summary>The guide's table of contents, as its JSON file has it.</summary>
public sealed record SurvivalGuideCategories(SurvivalGuideCategories.Category[]? Categories)
{
    public sealed record Category(string Id = "", string Title = "", Page[]? Pages = null, bool KeepsOrder = false);

    /// <summary>
    /// Inside this record, Page means this entry and not the guide's page class.
    /// </summary>
    public sealed record Page(string Id = "", string Name = "", string Icon = "", string Path = "");

    public void CreateCategoryPages(List<CategoryPage> categories)
    {
        foreach (var record in Categories ?? [])
        {
            // KeepsOrder must be carried over, or SortPages would reorder the chapter.
            var category = new CategoryPage(record.Id, new(record.Title)) { KeepsOrder = record.KeepsOrder };
            categories.Add(category);
            foreach (var page in record.Pages ?? [])
                category.AddEntry(new JSONPage(page.Id, page.Name, JSONExtensions.LoadSprite(page.Icon), page.Path));
        }
    }
}
