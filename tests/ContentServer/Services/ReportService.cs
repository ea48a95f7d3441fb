/*
 * Stores what is posted to its routes as rows of one table, told apart by their kind, with
 * uploaded files in a second table. Form posts go through Keep, either with the account that
 * AccountService finds for the session or with null. Mails arrive as JSON and take their own way
 * through KeepMail. All reads the reports of one kind back, each with at most one of its files.
 */
using System.Threading.Tasks;

namespace Quendrix.Testing;

/// <summary>Keeps what the game hands in: feedback, attachments, test reports, logs, new installations and results to mail.</summary>
public sealed class ReportService
{
    /// <summary>
    /// These values are written to the kind column, so a changed one no longer finds the rows
    /// stored under the old one.
    /// </summary>
    public const string Feedback = "feedback", Attachment = "attachment", AutoTest = "autotest", Log = "log", Install = "install", Mail = "mail";

    /// <param name="File">The first file that came with it.</param>
    public sealed record Report(Json Fields, byte[]? File);

    readonly Database database;

    public ReportService(IEndpointRouteBuilder routes, Database database, AccountService accounts)
    {
        this.database = database;
        // SQLite fills in received itself, in UTC, since no insert names it. report_files.report
        // holds the id of a row in reports, but no foreign key enforces that.
        database.Define("""
            create table if not exists reports (id integer primary key, kind text, account integer, fields text,
                received text default current_timestamp);
            create table if not exists report_files (report integer, field text, name text, content blob);
            """);
        accounts.MapInSession("/api/feedback", (call, account) => Keep(Feedback, call, account));
        accounts.MapInSession("/api/result/attachment/save", (call, account) => Keep(Attachment, call, account));
        accounts.MapInSession("/api/sessions/{session_key}/autotest/{test}", (call, account) => Keep(AutoTest, call, account));
        FormCall.Map(routes, "/admin/console/vexel_exceptions", call => Keep(Log, call, account: null));
        FormCall.Map(routes, "/api/app_installed", call => Keep(Install, call, account: null));
        routes.MapPost("/api/email/send", KeepMail);
    }

    /// <summary>In the order of their arrival.</summary>
    public List<Report> All(string kind) => database.Rows(
        "select fields, (select content from report_files where report = id) from reports where kind = $1 order by id",
        row => new Report(Json.Parse(row.GetString(0)), row[1] as byte[]), kind);

    /// <summary>The body is JSON, not a form. This server sends no e-mail.</summary>
    async Task KeepMail(HttpContext context)
    {
        using var body = new StreamReader(context.Request.Body);
        // Both fields must have the right type, or nothing is stored and the answer is 400.
        if (Json.TryParse(await body.ReadToEndAsync(), out var mail) && mail["email"].IsText && mail["result"].IsObject)
        {
            database.Run("insert into reports (kind, fields) values ($1, $2)", Mail, mail.ToString());
            await context.Response.WriteAsync(FormCall.Success.ToString());
        }
        else context.Response.StatusCode = 400;
    }

    Json Keep(string kind, FormCall call, long? account)
    {
        // One transaction, so that a failing file insert also takes back its report, and other
        // callers of the database never see a report with half of its files.
        database.InTransaction(() =>
        {
            // "returning id" makes the insert answer with the new row's id, which ties the files
            // below to it.
            long id = database.Value<long>("insert into reports (kind, account, fields) values ($1, $2, $3) returning id",
                kind, account, call.Fields().ToString());
            foreach (var file in call.Files)
                database.Run("insert into report_files values ($1, $2, $3, $4)", id, file.Field, file.Name, file.Content);
        });
        return new() { ["success"] = true, ["error_code"] = 0 };
    }
}
